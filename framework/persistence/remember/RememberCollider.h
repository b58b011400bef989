/*
 * Declares the recorder that keeps a single flag for its object's collider, and the record that
 * carries it.
 */
#pragma once
#include "kernel/Vel_OnOff.h"
#include "persistence/remember/Recorder.h"

namespace Vel
{

struct ColliderData : RememberData
{
    REFLECT_RECORD(ColliderData, RememberData, isOn)

    bool isOn = false;
};

/// Records whether its object can be hit.
class RememberCollider : public Recorder<ColliderData>
{
    REFLECT(RememberCollider, Remember, startState)

public:
    // Set on the collider at scene initialisation, whatever state it had before.
    Vel_OnOff startState = Vel_OnOff::On;

    void OnInitialiseScene() override;

protected:
    bool Fill(ColliderData& data) override;
    void Apply(const ColliderData& data) override;
};

} // namespace Vel
