/*
 * Loads the project file through the reflected fields, then checks what the field types can't
 * express. Only unreadable data or an empty scene list makes the read fail; other faults are
 * reported and reading goes on.
 */
#include "engine/app/Project.h"
#include "engine/core/Log.h"
#include "engine/reflect/DataReader.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include <nlohmann/json.hpp>

REGISTER_TYPE(engine::Project)

namespace engine
{

bool Project::Read(const std::filesystem::path& gameFolder)
{
    const std::optional<Json> data = DataReader::Parse(gameFolder / "project.json");
    if (!data) return false;

    DataReader reader("project.json");
    reader.ReadFields(*data, this, StaticType());
    reader.ResolveReferences();
    for (int* length : {&width, &height})
    {
        // A size of 0 or below is reported and replaced, so that the project ends up with a
        // positive one.
        if (*length > 0) continue;

        reader.Report("'width' and 'height' must be above 0");
        *length = 720;
    }
    if (scenes.empty())
    {
        reader.Report("a game needs at least one scene in 'scenes'");
        return false;
    }
    for (const std::string& scene : scenes)
    {
        const std::string file = "scenes/" + scene + ".json";
        if (resources.FindFile(file).empty()) reader.Report("scenes: there is no file '" + file + "'");
    }
    return true;
}

} // namespace engine
