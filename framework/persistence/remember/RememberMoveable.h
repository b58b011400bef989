#pragma once
#include "kernel/Vel_OnOff.h"
#include "persistence/MoveableData.h"
#include "persistence/remember/Recorder.h"

namespace Vel
{

class Moveable;
class Moveable_Drag;

/// The space in which a place is recorded.
enum class Space
{
    WorldSpace,
    LocalSpace
};
ENUM_NAMES(Space, WorldSpace, LocalSpace)

/// Records where something is that scripts or the player move. What goes along a track goes on; any other move that is
/// on its way has come to its end then.
class RememberMoveable : public Recorder<MoveableData>
{
    REFLECT(RememberMoveable, Remember, moveableToSave, startState, saveTransformInSpace)

public:
    engine::Ref<Moveable> moveableToSave; ///< the object's when none is set
    Vel_OnOff startState = Vel_OnOff::On;
    Space saveTransformInSpace = Space::WorldSpace;

    void OnInitialiseScene() override;

protected:
    bool Fill(MoveableData& data) override;
    void Apply(const MoveableData& data) override;

private:
    static void Switch(Moveable& moveable, bool isOn);
    static void Place(Moveable_Drag& drag, const MoveableData& data);
};

} // namespace Vel
