#pragma once
#include "kernel/SceneChanger.h"
#include "persistence/ConstantID.h"
#include "persistence/SaveSystem.h"
#include "tests/support/FrameworkTest.h"

/// Leaves scenes and comes back to them.
class SceneVisits : public FrameworkTest
{
protected:
    /// The scene has begun afterwards.
    void GoTo(const std::string& scene)
    {
        ASSERT_TRUE(Vel::KickStarter::sceneChanger()->ChangeScene(scene, true));
        while (Vel::KickStarter::sceneChanger()->IsLoading())
            RunFrame();
        RunFrame();
        while (Vel::KickStarter::saveSystem()->IsInitialisingAfterLoad())
            RunFrame();
    }

    void LeaveAndReturn()
    {
        GoTo("Empty");
        GoTo("Second");
    }

    /// None when there is none.
    static engine::SceneObject* FindByID(int constantID)
    {
        const Vel::ConstantID* found = Vel::ConstantID::GetComponent(constantID);
        return found ? &found->Owner() : nullptr;
    }
};
