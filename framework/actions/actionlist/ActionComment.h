/*
 * Declares a step that logs a text with its tokens replaced, as information unless another level
 * is set.
 */
#pragma once
#include "scripting/Action.h"

namespace Vel
{

class ActionComment : public Action
{
public:
    enum class VelLogType
    {
        // Keeps the step in its list but silent.
        No,
        AsInfo,
        AsWarning,
        AsError
    };

private:
    // convertedText is not listed, since AssignValues derives it from commentText.
    REFLECT(ActionComment, Action, commentText, velLogType)
    STEP(ActionList, "Comment", "Prints a comment for debug purposes.")

public:
    std::string commentText;
    VelLogType velLogType = VelLogType::AsInfo;

    static std::shared_ptr<ActionComment> CreateNew(const std::string& text, bool displayAsWarning = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    std::string convertedText; ///< with its tokens replaced
};
ENUM_NAMES(ActionComment::VelLogType, No, AsInfo, AsWarning, AsError)

} // namespace Vel
