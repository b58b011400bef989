/*
 * Finds the format in which a text is to be read, looks up the Constant IDs of scene objects, and
 * turns paths into text and back. The templates in the header build on the first part: IsXml looks
 * past a method name to choose the handler, and WithoutMethodName then strips that handler's name
 * before parsing.
 */
#include "persistence/Serializer.h"
#include "engine/core/Text.h"
#include "kernel/VelDebug.h"
#include "navigation/Paths.h"
#include "persistence/FileFormatHandler_Xml.h"
#include "persistence/OptionsData.h"
#include "persistence/SaveSystem.h"

namespace Vel
{

const iFileFormatHandler& Serializer::CurrentHandler()
{
    return SaveSystem::FileFormatHandler();
}

const iFileFormatHandler& Serializer::XmlHandler()
{
    static const FileFormatHandler_Xml xml;
    return xml;
}

bool Serializer::IsXml(std::string_view text)
{
    // Only at the beginning, since the player may have typed the same letters into a text that is saved.
    return WithoutMethodName(text, XmlHandler()).starts_with("<?xml");
}

std::string_view Serializer::WithoutMethodName(std::string_view text, const iFileFormatHandler& handler)
{
    // The result is a view into the caller's text, which must outlive it. A text without the name
    // comes back whole.
    const std::string name = handler.GetSaveMethod();
    return text.starts_with(name) ? text.substr(name.size()) : text;
}

std::optional<OptionsData> Serializer::DeserializeOptionsData(std::string_view text)
{
    const iFileFormatHandler& handler = SaveSystem::OptionsFileFormatHandler();
    if (!text.starts_with(handler.GetSaveMethod()))
    {
        // Text that names another method gives default options, while text that names none is
        // still read. Empty text gives no options at all.
        for (std::string_view otherMethod : {"XML", "Json", "Binary"})
        {
            if (text.starts_with(otherMethod)) return OptionsData();
        }
    }
    return DeserializeObject<OptionsData>(text, &handler);
}

int Serializer::GetConstantID(const engine::SceneObject* object, bool reportMissing)
{
    if (!object) return 0;

    const auto* id = object->GetComponent<ConstantID>();
    // A component whose number is 0 counts as having no ID; only the warning tells the two cases
    // apart.
    if (id && id->constantID != 0) return id->constantID;

    if (reportMissing)
    {
        VelDebug::LogWarning("'" + object->GetName() + "' was not saved because " +
                                 (id ? "its ConstantID number is not set." : "it has no ConstantID component."),
                             object);
    }
    return 0;
}

int Serializer::GetConstantID(const engine::Transform* transform)
{
    // A null transform gives 0 silently, but an object without an ID also causes a warning.
    return transform ? GetConstantID(&transform->Owner()) : 0;
}

std::string Serializer::CreatePathData(const Paths& path)
{
    std::vector<std::string> nodes;
    for (const engine::Vector3& node : path.nodes)
    {
        nodes.push_back(engine::ToText(node.x) + ":" + engine::ToText(node.y) + ":" + engine::ToText(node.z));
    }
    return engine::Join(nodes, "|");
}

Paths* Serializer::RestorePathData(Paths* path, const std::string& pathData)
{
    if (!path) return nullptr;

    // The text holds node positions only, so the other settings get fixed values here.
    // "1:0:2|3:0:4" gives two nodes; an entry with fewer than three parts is dropped, and an
    // unreadable coordinate becomes 0.
    path->affectY = true;
    path->nodePause = 0;
    path->pathType = Vel_PathType::ForwardOnly;
    path->nodes.clear();
    for (const std::string& entry : engine::Split(pathData, "|"))
    {
        const std::vector<std::string> parts = engine::Split(entry, ":");
        if (parts.size() < 3) continue;

        const auto coordinate = [&parts](int index) { return engine::ParseFloat(parts[index]).value_or(0); };
        path->nodes.emplace_back(coordinate(0), coordinate(1), coordinate(2));
    }
    return path;
}

} // namespace Vel
