#pragma once
#include "engine/core/Object.h"
#include "engine/input/NamedInput.h"
#include "engine/reflect/Reflect.h"
#include <filesystem>
#include <string>
#include <vector>

namespace engine
{

/// A game's "project.json": what the engine must know before the first scene.
class Project : public Object
{
    REFLECT(Project, Object, name, scenes, startScene, layers, sortingLayers, tags, inputs, width, height)

public:
    std::string name = "Game";
    std::vector<std::string> scenes; ///< in build order
    std::string startScene;          ///< the first one when empty
    std::vector<std::string> layers = {"Default"};
    std::vector<std::string> sortingLayers = {"Default"};
    std::vector<std::string> tags;  ///< that objects can have, beside "Untagged" and "MainCamera"
    std::vector<NamedInput> inputs; ///< what the game calls keys, buttons and sticks
    int width = 1280;               ///< of the window, and of the picture without one
    int height = 720;

    /// False, after an error in the log, when the file is missing or broken.
    bool Read(const std::filesystem::path& gameFolder);
};

} // namespace engine
