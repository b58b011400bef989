#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include "sound/SoundType.h"

namespace engine
{
class Collider2D;
}

namespace Vel
{
class Sound;
}

namespace Tinmoor2::Utility::CustomSound
{

/// Lets the player hear a sound of the scene the louder, the nearer he comes. It belongs on a trigger within the
/// sound's object: outside of that there is silence.
class SoundVolumeController : public engine::Component
{
    REFLECT(SoundVolumeController, engine::Component, bound, Center, SoundType)

public:
    float bound = 5; ///< so far from the centre it falls silent
    engine::Ref<engine::Collider2D> Center;
    Vel::SoundType SoundType = Vel::SoundType::SFX;

    static const std::vector<engine::Ref<SoundVolumeController>>& SceneSoundVolumeControllers();

    void SetRelativeVolume(float newVolume);
    /// Gives each of them what the options say.
    static void SetRelativeVolume();
    void SetVolumeWithCollider(const engine::Collider2D* collider);

    /// Keeps the volume as it is, wherever the player goes.
    void Lock();
    void Realese();

    // In the player's place
    void SetCustomCollider(const engine::Collider2D* collider);
    void ReleaseCustomCollider();

    /// What designers can call by name.
    template <class Visitor>
    static void VisitOperations(Visitor&& visit)
    {
        visit("Lock", &SoundVolumeController::Lock);
        visit("Realese", &SoundVolumeController::Realese);
        visit("ReleaseCustomCollider", &SoundVolumeController::ReleaseCustomCollider);
        visit.operations.push_back({"SetRelativeVolume", &OnVolumeMessage});
    }

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnTriggerStayed(engine::Collider& other) override;
    void OnTriggerLeft(engine::Collider& other) override;

private:
    engine::Ref<Vel::Sound> _audio;
    bool _isPlayerInColider = false;
    bool hasPlayerLeft = false; ///< while it was locked
    bool _lock = false;
    bool isCustomColliderSetted = false;

    /// Whether it comes with a value tells which of the two operations is meant.
    static void OnVolumeMessage(engine::Object& controller, const engine::Argument& argument);
    float GetOptionVolume() const;
    void OnPlayerLeft();
    void OnLockEvent(engine::Object* sender, const LockEvent& event);
    void OnRealeseEvent(engine::Object* sender, const ReleaseEvent& event);
};

} // namespace Tinmoor2::Utility::CustomSound
