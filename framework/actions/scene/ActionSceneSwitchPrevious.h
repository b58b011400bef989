#pragma once
#include "scripting/Action.h"

namespace Vel
{

class Marker;

/// Takes the game back to the scene that it came from.
class ActionSceneSwitchPrevious : public Action
{
    REFLECT(ActionSceneSwitchPrevious, Action, useActivePlayer, assignScreenOverlay, onlyPreload, relativePosition,
            relativeMarker, relativeMarkerID, relativeMarkerParameterID)
    STEP(Scene, "Switch previous",
         "Moves the Player to the previously-loaded scene. By default, the screen will cut to black during the "
         "transition, but the last frame of the current scene can instead be overlayed. This allows for cinematic "
         "effects: if the next scene fades in, it will cause a crossfade effect; if the next scene doesn't fade, it "
         "will cause a straight cut.")

public:
    bool useActivePlayer = false;     ///< where that player came from, who may have been elsewhere than the game
    bool assignScreenOverlay = false; ///< what the player sees now stays until the next scene is there
    bool onlyPreload = false;
    bool relativePosition = false; ///< the player enters the next scene as far from its start as from the marker now
    engine::Ref<Marker> relativeMarker;
    int relativeMarkerID = 0;
    int relativeMarkerParameterID = -1;

    static std::shared_ptr<ActionSceneSwitchPrevious> CreateNew(bool overlayCurrentScreen);

    int NumSockets() const override { return onlyPreload ? 1 : 0; }
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<Marker> runtimeRelativeMarker;

    template <class Scene>
    void SwitchTo(const Scene& scene) const;
};

} // namespace Vel
