/*
 * Deals glasses onto stands and lets the player move them by clicks, the first to lift a glass and
 * the next to put it down. _pressedGlass tells which of the two a click means. Every click ends
 * with a test of all stands, and a win blocks them and posts an event. A reset takes the glasses
 * from the stands' children, so one that is lifted at that moment comes back too.
 */
#include "game/minigames/glasses/GlassesPuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/glasses/Glass.h"
#include "game/minigames/glasses/GlassesStand.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::GlassesPuzzle::GlassesPuzzleController)

namespace Tinmoor2::MiniGames::GlassesPuzzle
{

namespace
{

using enum ListRule;
// ResetPuzzle indexes the models by stand and cuts the glasses by their number, so both must
// agree.
const bool needsLists =
    NeedLists(&GlassesPuzzleController::StaticType,
              {
                  {"_glassesStands", NamesEvery, "GlassesStand"},
                  {"_glassesStartConfig.GlassesStandModels", AsManyAs, "_glassesStands"},
                  {"_glassesStartConfig.GlassesStandModels.GlassesModels", OneForEachPiece, "Glass"},
              });

} // namespace

void GlassesPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<GlassesPuzzleStartEvent>::EventCallback, &GlassesPuzzleController::StartGame);
    Listen(EventAggregator::Event<GlassesStandClickedEvent>::EventCallback,
           &GlassesPuzzleController::OnGlassesStandClicked);
}

void GlassesPuzzleController::StartGame(engine::Object*, const GlassesPuzzleStartEvent&)
{
    ResetPuzzle();
}

void GlassesPuzzleController::ResetPuzzle()
{
    _pressedGlass = nullptr;
    _pressedGlassesStand = nullptr;

    std::vector<engine::Ref<Glass>> glasses;
    // All glasses are gathered before the first is dealt, because a new setup may put them on
    // other stands.
    for (GlassesStand* stand : _glassesStands)
        std::ranges::copy(stand->ExtractAllGlasses(), std::back_inserter(glasses));
    for (Glass* glass : glasses)
        glass->Owner().SetParent(_temporaryGlassParent, false);

    std::span<const engine::Ref<Glass>> left = glasses;
    for (std::size_t index = 0; index < _glassesStands.size(); ++index)
    {
        const std::vector<GlassModel>& models = _glassesStartConfig->GlassesStandModels[index].GlassesModels;
        // With models for three and two glasses, the first stand takes glasses 0 to 2 and the
        // second 3 and 4.
        _glassesStands[index]->Initialize(left.first(models.size()), models);
        _glassesStands[index]->SetInteractable(true);
        left = left.subspan(models.size());
    }
}

void GlassesPuzzleController::OnGlassesStandClicked(engine::Object*, const GlassesStandClickedEvent& eventData)
{
    if (_pressedGlass) PutGlass(*eventData.GlassesStand);
    else LiftGlass(*eventData.GlassesStand);
    if (CheckForWin()) FinishPuzzle();
}

void GlassesPuzzleController::LiftGlass(GlassesStand& stand)
{
    _pressedGlassesStand = &stand;
    _pressedGlass = stand.GetTopGlass();
    // An empty stand lifts nothing, so the next click is again a lift.
    if (!_pressedGlass) return;

    _sound->Play(_glassPickSound, false);
    _pressedGlass->PickUpSelectedGlass();
}

void GlassesPuzzleController::PutGlass(GlassesStand& stand)
{
    _pressedGlass->Deselect();
    // A refused glass goes back without a test, since its old stand has kept its place.
    if (!stand.TryPutGlass(*_pressedGlass)) _pressedGlassesStand->PutGlass(*_pressedGlass);
    _pressedGlass = nullptr;
    _pressedGlassesStand = nullptr;
    _sound->Play(_glassPutSound, false);
}

bool GlassesPuzzleController::CheckForWin() const
{
    return std::ranges::all_of(_glassesStands, [](const auto& stand) { return stand->IsStandCorrectlyAssembled(); });
}

void GlassesPuzzleController::FinishPuzzle()
{
    for (GlassesStand* stand : _glassesStands)
        stand->SetInteractable(false);
    EventAggregator::Post(this, GlassesPuzzleFinishEvent());
}

} // namespace Tinmoor2::MiniGames::GlassesPuzzle
