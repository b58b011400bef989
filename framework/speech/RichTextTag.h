#pragma once
#include <string>

namespace Vel
{

/// How a kind of rich text is written: "b" stands for "<b>" and "</b>", "color=" for "<color=...>" and "</color>".
struct RichTextTag
{
    std::string openTag;
    std::string closeTag;
    bool usesParameters = false;

    explicit RichTextTag(const std::string& tagName) : usesParameters(tagName.find('=') != tagName.npos)
    {
        openTag = "<" + tagName + (usesParameters ? "" : ">");
        closeTag = "</" + (usesParameters ? tagName.substr(0, tagName.size() - 1) : tagName) + ">";
    }
};

/// A part of a line that stood between two tags.
struct RichTextTagInstance
{
    // In the text without tags
    int startIndex = 0;
    int endIndex = 0;
    std::string openText; ///< with its parameter
    std::string closeText;

    bool IsValid() const { return !openText.empty() && !closeText.empty() && endIndex > startIndex; }
};

} // namespace Vel
