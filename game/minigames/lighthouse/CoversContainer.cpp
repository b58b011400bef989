/*
 * Opens a single cover or shuts them all. Both lock every cover first; ResetCovers unlocks them
 * itself, whereas after OpenCover the caller has to do it with SetCoversInteractable.
 */
#include "game/minigames/lighthouse/CoversContainer.h"
#include "engine/reflect/Register.h"
#include "game/minigames/lighthouse/Cover.h"
#include <algorithm>

REGISTER_TYPE(Tinmoor2::MiniGames::LighthousePuzzle::CoversContainer)

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

bool CoversContainer::AreAllOpen() const
{
    return std::ranges::all_of(_covers, [](const auto& cover) { return cover->IsOpen(); });
}

void CoversContainer::ResetCovers(engine::Reaction onComplete)
{
    SetCoversInteractable(false);
    _isLeftCoverOpen = _isMiddleCoverOpen = _isRightCoverOpen = false;
    const engine::Reaction onAllShut = {this, [this, onComplete = std::move(onComplete)]
                                        {
                                            SetCoversInteractable(true);
                                            onComplete();
                                        }};
    for (Cover* cover : _covers)
    {
        // The flag must be cleared before the unlock at the end, as an open cover refuses to
        // become tappable.
        cover->SetIsOpen(false);
        // Only the last cover's fade carries the reaction, so the list must hold at least one
        // cover for onComplete to run.
        cover->FadeIn(cover == _covers.back() ? onAllShut : engine::Reaction());
    }
}

void CoversContainer::SetCoversInteractable(bool isInteractable)
{
    for (Cover* cover : _covers)
        cover->SetInteractable(isInteractable);
}

void CoversContainer::OpenCover(Cover& cover, engine::Reaction onComplete)
{
    SetCoversInteractable(false);
    cover.FadeOut(std::move(onComplete));
    cover.SetIsOpen(true);
    switch (cover.CoverType())
    {
    // Such a cover has no flag here but still counts in AreAllOpen through its own state.
    case CoverType::None: break;
    case CoverType::Left: _isLeftCoverOpen = true; break;
    case CoverType::Middle: _isMiddleCoverOpen = true; break;
    case CoverType::Right: _isRightCoverOpen = true; break;
    }
}

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
