/*
 * Writes reflected values as XML and reads them back, walking the same `FieldType` tree both ways.
 * `ToXml` and `FromXml` take the outermost name from `ElementName`; from there `WriteElement` and
 * `Read` recurse through records and lists down to numbers and texts. Reading fills the caller's
 * value in place and stops at the first mismatch. The false then travels up to `FromXml`, which
 * alone sets the error.
 */
#include "engine/formats/RecordXml.h"
#include "engine/core/Text.h"
#include "engine/formats/RecordValues.h"
#include "engine/reflect/Integer.h"
#include <pugixml.hpp>

namespace engine
{

namespace
{

// Writer and reader must agree on these names, so changing one makes XML written before
// unreadable. Lists nest: a list of lists of 4-byte integers is "ArrayOfArrayOfint".
std::string ElementName(const FieldType& type)
{
    switch (type.kind)
    {
    case Kind::Bool: return "boolean";
    case Kind::Integer:
    case Kind::Enum: return type.size == 8 ? "long" : "int";
    case Kind::Float: return "float";
    case Kind::Double: return "double";
    case Kind::Text: return "string";
    case Kind::Value: return std::string(type.type().GetShortName());
    case Kind::List: return "ArrayOf" + ElementName(*type.element);
    default: RefuseKind();
    }
}

// --- Writing ---

std::string Escape(std::string_view text)
{
    std::string escaped;
    for (const char character : text)
    {
        // Quotes can stay as they are, since the text stands only between tags and not in an
        // attribute. '&' becomes "&#38;".
        const bool isMarkup = character == '&' || character == '<' || character == '>';
        // Where char is signed, the bytes of UTF-8 beyond ASCII are negative; the test for >= 0
        // keeps them from being taken for control characters.
        const bool isControl = character >= 0 && character < ' ' && character != '\n' && character != '\t';
        if (character == '\0') AppendCodePoint(escaped, 0xFFFD); // no XML can hold it
        else if (isMarkup || isControl) escaped += "&#" + ToText(static_cast<int>(character)) + ";";
        else escaped += character;
    }
    return escaped;
}

void WriteElement(std::string& xml, std::string_view name, const void* value, const FieldType& type)
{
    xml.append("<").append(name).append(">");
    if (IsNumber(type)) xml += NumberToText(value, type);
    else if (type.kind == Kind::Text) xml += Escape(*static_cast<const std::string*>(value));
    else if (type.kind == Kind::Value)
    {
        for (const Field& field : type.type().GetFields())
            WriteElement(xml, field.name, field.In(value), *field.type);
    }
    else if (type.kind == Kind::List)
    {
        const std::string elementName = ElementName(*type.element);
        for (std::size_t index = 0; index < type.count(value); ++index)
        {
            WriteElement(xml, elementName, type.at(const_cast<void*>(value), index), *type.element);
        }
    }
    else RefuseKind();
    xml.append("</").append(name).append(">");
}

// --- Reading ---

template <class T>
bool Store(void* value, const std::optional<T>& parsed)
{
    // Text that can't be parsed leaves the value as it was.
    if (parsed) *static_cast<T*>(value) = *parsed;
    return parsed.has_value();
}

bool ReadNumber(std::string_view text, void* value, const FieldType& type)
{
    if (type.kind == Kind::Float) return Store(value, ParseFloat(text));
    if (type.kind == Kind::Double) return Store(value, ParseDouble(text));
    if (type.kind == Kind::Bool)
    {
        *static_cast<bool*>(value) = text == "true";
        return text == "true" || text == "false";
    }
    const auto number = ParseInt64(text);
    return number && StoreInteger(value, type, *number);
}

bool Read(const pugi::xml_node& element, void* value, const FieldType& type);

bool ReadRecord(const pugi::xml_node& element, void* value, const Type& type)
{
    // Fields and children advance together. A field whose name differs from the current child's is
    // skipped, and the child waits for a later field: with fields a, b, c and children a, c, b is
    // passed over and c still matches.
    pugi::xml_node child = element.first_child();
    for (const Field& field : type.GetFields())
    {
        if (field.name != child.name()) continue;
        if (!Read(child, field.In(value), *field.type)) return false;
        child = child.next_sibling();
    }
    // A child left over matched no remaining field, so it is unknown, repeated or out of order.
    return !child;
}

bool ReadList(const pugi::xml_node& element, void* value, const FieldType& type)
{
    // The list grows with what could be read, so that a short text never takes much memory.
    const std::string elementName = ElementName(*type.element);
    std::size_t count = 0;
    for (const pugi::xml_node& child : element.children())
    {
        // A list without `resize` has a fixed length; the count check then refuses a surplus
        // element before `at` would reach past the end.
        if (type.resize) type.resize(value, count + 1);
        if (count >= type.count(value) || elementName != child.name()) return false;
        if (!Read(child, type.at(value, count), *type.element)) return false;
        ++count;
    }
    // An empty element must also clear elements that the list held by default, as the loop never
    // ran to do so.
    if (type.resize && count == 0) type.resize(value, 0);
    // Refuses a list of fixed length that got too few elements.
    return type.count(value) == count;
}

bool Read(const pugi::xml_node& element, void* value, const FieldType& type)
{
    if (type.kind == Kind::Value) return ReadRecord(element, value, type.type());
    if (type.kind == Kind::List) return ReadList(element, value, type);

    const pugi::xml_node content = element.first_child();
    // No child at all means an empty text, for which pugixml gives "" as the value. An element or
    // a second node inside a number or text is refused.
    if (content && (content.type() != pugi::node_pcdata || content.next_sibling())) return false;
    if (IsNumber(type)) return ReadNumber(content.value(), value, type);
    *static_cast<std::string*>(value) = content.value();
    return true;
}

} // namespace

std::string ToXml(const void* value, const FieldType& type)
{
    std::string xml = R"(<?xml version="1.0" encoding="utf-8"?>)";
    WriteElement(xml, ElementName(type), value, type);
    return xml;
}

bool FromXml(std::string_view text, void* value, const FieldType& type, std::string& error)
{
    // Blanks and line breaks belong to the texts, and text after the document shows that it is damaged.
    constexpr unsigned int exactly = pugi::parse_escapes | pugi::parse_ws_pcdata | pugi::parse_fragment;
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size(), exactly, pugi::encoding_utf8);
    if (!result)
    {
        error = result.description();
        return false;
    }
    // The flags don't ask pugixml to keep the XML declaration, so the first child is the root
    // element itself.
    const pugi::xml_node root = document.first_child();
    const std::string name = ElementName(type);
    if (name == root.name() && !root.next_sibling() && Read(root, value, type)) return true;

    error = "It is no whole '" + name + "'";
    return false;
}

} // namespace engine
