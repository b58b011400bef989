#pragma once
#include "engine/scene/Scenes.h"
#include <string>

namespace Vel
{

/// A scene of the game that need not be open.
class SceneInfo
{
public:
    SceneInfo(int buildIndex, std::string filename) : buildIndex(buildIndex), filename(std::move(filename)) {}

    /// Whether the game and its saves know scenes by their names rather than by their numbers.
    static bool ScenesGoByName();

    /// -1 when only its name is known.
    int BuildIndex() const { return buildIndex; }
    /// Without folder and extension.
    const std::string& Filename() const { return filename; }

    bool IsCurrentActive() const;

    /// False when the scene can't be opened, or is open already and needn't be opened anew.
    bool Open(bool forceReload, engine::LoadMode mode = engine::LoadMode::Single) const;
    /// Like `Open`, but waits until it is allowed to. None where that would return false.
    std::shared_ptr<engine::SceneOperation> Prepare(bool forceReload) const;
    /// None when the scene can't be opened.
    std::shared_ptr<engine::SceneOperation> OpenAsync(engine::LoadMode mode) const;
    /// Beside the scenes that are open.
    bool Add() const;
    void Close(bool evenIfCurrent) const;

private:
    int buildIndex;
    std::string filename;

    bool GoesByName() const;
    bool MayOpen(bool forceReload) const;
    bool Report(bool isOpen) const;
};

} // namespace Vel
