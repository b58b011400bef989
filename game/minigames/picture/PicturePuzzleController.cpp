/*
 * Runs a sliding picture puzzle on a list of 25 parts, with nine pieces in the middle. A start
 * shuffles the pieces; an arrow click moves a row or column by one and wraps the piece that
 * leaves. `move` describes that step until `EndMove` has put list, positions and parents in order,
 * and only then may the win be checked. A win fills `opening`, slides one part aside and brings
 * the key forward. `ResetPuzzle` uses both records to undo what is unfinished or open.
 */
#include "game/minigames/picture/PicturePuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/minigames/picture/Arrow.h"
#include "game/minigames/picture/KeyObject.h"
#include "game/minigames/picture/PicturePart.h"
#include "game/minigames/picture/PictureSet.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::PicturePuzzle::PicturePuzzleController)

namespace Tinmoor2::MiniGames::PicturePuzzle
{

namespace
{

using enum ListRule;
const bool needsLists = NeedLists(&PicturePuzzleController::StaticType,
                                  {
                                      {"_pictureParts", NamesEvery, "PicturePart"},
                                      {"_pictureParts", AsManyAs, "25"},
                                      {"_pictureParts._partIndex", IndexesOrNoneOf, "_pictureSet.PartModels"},
                                      {"_pictureSet.PartModels", AsManyAs, "9"},
                                      {"_endMovingTileIndex", IndexesOf, "_pictureParts"},
                                      {"_endMovingTileTargetIndex", IndexesOf, "_pictureParts"},
                                      {"_arrows", NamesEvery, "Arrow"},
                                  });

} // namespace

void PicturePuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<PicturePuzzleStartEvent>::EventCallback, &PicturePuzzleController::StartGame);
    Listen(EventAggregator::Event<ArrowClickedEvent>::EventCallback, &PicturePuzzleController::OnArrowClicked);
}

// --- The start ---

void PicturePuzzleController::StartGame(engine::Object*, const PicturePuzzleStartEvent&)
{
    ResetPuzzle();
}

void PicturePuzzleController::ResetPuzzle()
{
    if (move.spin && move.spin->IsRunning())
    {
        // Half of a move would lose a piece.
        move.spin->Stop();
        // `EndMove` expects the head to have arrived at the front's place, which the stopped tween
        // never reached.
        PartAt(move.headIndex)
            .GetTransform()
            .SetLocalPosition(PartAt(move.FrontIndex()).GetTransform().GetLocalPosition());
        EndMove();
    }
    if (opening.slidPart) ClosePicture();
    Shuffle();
    // With pieces that look alike it would now and then begin whole.
    for (int shuffles = 1; CheckForWin() && shuffles < MaxShuffles; ++shuffles)
        Shuffle();
    SetArrowVisibility(true);
    SetArrowInteraction(true);
}

void PicturePuzzleController::ClosePicture()
{
    // Stopped first, or it could go on moving the part after its position is restored.
    opening.slide->Stop();
    opening.slidPart->GetTransform().SetLocalPosition(opening.position);
    _keyObjectTransform->SetSiblingIndex(opening.keySiblingIndex);
    for (KeyObject* key : _keyObjectTransform->GetComponentsInChildren<KeyObject>(true))
        key->SetInteractable(true);
    opening = {};
}

void PicturePuzzleController::Shuffle()
{
    int exchanges = 0;
    PicturePart* last[2] = {};
    // With nine pieces the loop makes up to nine exchanges; after nine, the last is undone below,
    // which leaves eight. The limit on tries ends the loop even if few parts can move.
    const int maxExchanges = static_cast<int>(_pictureSet->PartModels.size());
    for (int tries = 0; exchanges < maxExchanges && tries < MaxIterationForShuffle; ++tries)
    {
        PicturePart& a = PartAt(engine::random.Range(0, TotalReelSize * TotalReelSize));
        PicturePart& b = PartAt(engine::random.Range(0, TotalReelSize * TotalReelSize));
        const auto canMove = [](const PicturePart& part)
        { return part.PartIndex() != PicturePart::EXTRA_PART_INDEX && !part.IsFixed(); };
        if (&a == &b || !canMove(a) || !canMove(b)) continue;

        Exchange(a, b);
        ++exchanges;
        last[0] = &a;
        last[1] = &b;
    }
    // Moves take three pieces round, so they can't undo an odd number of exchanges.
    if (exchanges % 2 == 1) Exchange(*last[0], *last[1]);
}

void PicturePuzzleController::Exchange(PicturePart& a, PicturePart& b)
{
    const auto spriteOf = [this](int piece)
    { return _pictureSet->PartModels[static_cast<std::size_t>(piece)].PartSprite; };
    // Kept, because the first `Setup` overwrites it. The parts stay where they are and only swap
    // pieces.
    const int pieceOfA = a.PartIndex();
    a.Setup(b.PartIndex(), spriteOf(b.PartIndex()));
    b.Setup(pieceOfA, spriteOf(pieceOfA));
}

// --- A move ---

void PicturePuzzleController::OnArrowClicked(engine::Object*, const ArrowClickedEvent& eventData)
{
    _sound->Play(_spinSound, false);
    // No second click may change `move` while a spin runs. `OnSpinComplete` allows clicks again
    // unless the puzzle is won.
    SetArrowInteraction(false);

    // In the order of `ArrowDirection`. A step up or down passes a whole row of five.
    static constexpr std::array steps = {-1, 1, -TotalReelSize, TotalReelSize};
    move.step = steps[static_cast<std::size_t>(eventData.ArrowDirection)];
    // The window begins at row 1, column 1 of the grid, hence the added ones. A push to the left
    // at row 1, column 0 gives head (1 + 1) * 5 + 0 + 1 = 11, with front 10 and tail 14.
    move.headIndex = (eventData.Row + 1) * TotalReelSize + eventData.Column + 1;

    PicturePart& head = PartAt(move.headIndex);
    PicturePart& tail = PartAt(move.TailIndex());
    // The spare part behind the row shows the leaving piece, so it comes in on one side while it
    // goes out on the other.
    tail.Setup(head.PartIndex(), head.GetSprite());
    // Read before `SetParent` makes it relative to the head.
    move.tailPosition = tail.GetTransform().GetLocalPosition();
    // Parts 12, 13 and 14 of the example hang on the head, so one tween carries all four.
    for (int place = 1; place <= VisibleReelSize; ++place)
        PartAt(move.headIndex - place * move.step).Owner().SetParent(&head.Owner());

    move.spin = engine::TweenPosition(head.GetTransform(), PartAt(move.FrontIndex()).GetTransform().GetLocalPosition(),
                                      _moveTime, {this, &PicturePuzzleController::OnSpinComplete});
    move.spin->ease = engine::Ease::InOutFlash;
}

void PicturePuzzleController::OnSpinComplete()
{
    // Must come before the return, or the list would stay as it was in mid-move.
    EndMove();
    // The player has left, and will start anew.
    if (!IsActiveAndEnabled()) return;

    SetArrowVisibility(true);
    if (CheckForWin()) FinishPuzzle();
    else SetArrowInteraction(true);
}

void PicturePuzzleController::EndMove()
{
    // Held apart, since the loop below overwrites its slot first.
    const engine::Ref<PicturePart> front = &PartAt(move.FrontIndex());
    PicturePart& head = PartAt(move.headIndex);
    front->GetTransform().SetLocalPosition(move.tailPosition);
    // The head has left the window and its piece lives on in the tail, so it must not count twice.
    head.SetPartIndex(PicturePart::EXTRA_PART_INDEX);
    for (int place = 1; place <= VisibleReelSize; ++place)
        PartAt(move.headIndex - place * move.step).Owner().SetParent(head.Owner().GetParent());

    // In the example, parts 11 to 14 move to slots 10 to 13, and the old front goes to slot 14.
    // Starting at the head means each slot is read before it is overwritten.
    for (int place = 0; place <= VisibleReelSize; ++place)
    {
        const int index = move.headIndex - place * move.step;
        _pictureParts[static_cast<std::size_t>(index + move.step)] = &PartAt(index);
    }
    _pictureParts[static_cast<std::size_t>(move.TailIndex())] = front;
    for (int index = 0; index < static_cast<int>(_pictureParts.size()); ++index)
    {
        if (PartAt(index).Owner().GetSiblingIndex() != index) PartAt(index).Owner().SetSiblingIndex(index);
    }
}

// --- The end ---

bool PicturePuzzleController::CheckForWin() const
{
    const std::vector<PicturePartModel>& models = _pictureSet->PartModels;
    // Advances only for parts that hold a piece, so it numbers the cells of the window. If cell 0
    // accepts 0 and 4, piece 4 is right there too.
    std::size_t cell = 0;
    std::size_t correct = 0;
    for (const PicturePart* part : _pictureParts)
    {
        if (part->PartIndex() == PicturePart::EXTRA_PART_INDEX) continue;

        const std::vector<int>& accepted = models[cell++].PartCorrectPlaces;
        if (std::ranges::find(accepted, part->PartIndex()) != accepted.end()) ++correct;
    }
    return correct == models.size();
}

void PicturePuzzleController::FinishPuzzle()
{
    LogPuzzle("Finish puzzle: success");
    PicturePart& slidPart = PartAt(_endMovingTileIndex);
    opening.slidPart = &slidPart;
    opening.position = slidPart.GetTransform().GetLocalPosition();
    opening.keySiblingIndex = _keyObjectTransform->GetSiblingIndex();
    // With the defaults, the part in slot 8, the window's top right cell, slides to slot 9 just
    // outside it. The list itself stays as it is.
    opening.slide = engine::TweenPosition(slidPart.GetTransform(),
                                          PartAt(_endMovingTileTargetIndex).GetTransform().GetLocalPosition(),
                                          _endMovingTime, {this, &PicturePuzzleController::BringKeyToFront});
    opening.slide->ease = engine::Ease::InOutFlash;
    _sound->Play(_openPictureSound, false);
    EventAggregator::Post(this, PicturePuzzleFinishedEvent());
}

void PicturePuzzleController::BringKeyToFront()
{
    // Runs when the slide is over, and asks for the last place with an index above any real one.
    _keyObjectTransform->SetSiblingIndex(std::numeric_limits<int>::max());
}

void PicturePuzzleController::SetArrowInteraction(bool isInteractable)
{
    for (Arrow* arrow : _arrows)
        arrow->SetInteractable(isInteractable);
}

void PicturePuzzleController::SetArrowVisibility(bool isVisible)
{
    for (Arrow* arrow : _arrows)
        arrow->SetVisible(isVisible);
}

} // namespace Tinmoor2::MiniGames::PicturePuzzle
