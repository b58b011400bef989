#pragma once
#include "kernel/Vel_OnOff.h"
#include "persistence/VisibilityData.h"
#include "persistence/remember/Recorder.h"

namespace engine
{
class Renderer;
}

namespace Vel
{

class LimitVisibility;

/// Records whether an object is seen, and the fade, tint and colour of its sprite.
class RememberVisibility : public Recorder<VisibilityData>
{
    REFLECT(RememberVisibility, Remember, rendererToSave, startState, affectChildren, saveColour)

public:
    engine::Ref<engine::Renderer> rendererToSave; ///< the object's when none is set
    Vel_OnOff startState = Vel_OnOff::On;
    bool affectChildren = false; ///< all renderers below follow
    bool saveColour = false;

    void OnInitialiseScene() override;

protected:
    bool Fill(VisibilityData& data) override;
    void Apply(const VisibilityData& data) override;

private:
    /// The one that has the renderer.
    const engine::SceneObject& Target();
    void Show(bool isOn);
};

} // namespace Vel
