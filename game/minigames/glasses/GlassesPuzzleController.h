/*
 * Declares the state of a game in which one glass at a time is lifted from a stand and put on
 * another. The lifted glass and its stand live here between two clicks, while each stand keeps its
 * own stack.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::GlassesPuzzle
{

class Glass;
class GlassesStand;
class GlassesStartConfig;
struct GlassesStandClickedEvent;

/// Glasses of two materials are sorted, one at a time.
class GlassesPuzzleController : public engine::Component
{
    REFLECT(GlassesPuzzleController, engine::Component, _glassesStands, _glassPickSound, _glassPutSound,
            _glassesStartConfig, _temporaryGlassParent)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_glassesStands, _glassesStartConfig, _temporaryGlassParent, _sound)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    // Their order matters, as each stand gets the models at its own index in the config.
    std::vector<engine::Ref<GlassesStand>> _glassesStands;
    engine::Ref<engine::AudioClip> _glassPickSound;
    engine::Ref<engine::AudioClip> _glassPutSound;
    engine::Ref<GlassesStartConfig> _glassesStartConfig;
    engine::Ref<engine::SceneObject> _temporaryGlassParent; ///< while they are dealt
    // Null means that the next click lifts.
    engine::Ref<Glass> _pressedGlass;                       ///< the lifted one
    engine::Ref<GlassesStand> _pressedGlassesStand;         ///< where it comes from
    engine::Ref<Vel::Sound> _sound;

    void StartGame(engine::Object* sender, const GlassesPuzzleStartEvent& eventData);
    void OnGlassesStandClicked(engine::Object* sender, const GlassesStandClickedEvent& eventData);
    void ResetPuzzle();
    // Takes the glass off the stand's stack, though it stays a child there.
    void LiftGlass(GlassesStand& stand);
    // Needs a lifted glass and its stand, and clears both.
    void PutGlass(GlassesStand& stand);
    bool CheckForWin() const;
    void FinishPuzzle();
};

} // namespace Tinmoor2::MiniGames::GlassesPuzzle
