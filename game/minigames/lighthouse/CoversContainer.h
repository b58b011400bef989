/*
 * Declares the group of covers that are locked and unlocked together. Each cover knows whether it
 * is open, and three flags repeat it by column, in the form that Board::ResetAnswers takes.
 */
#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include <vector>

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

class Cover;

class CoversContainer : public engine::Component
{
    REFLECT(CoversContainer, engine::Component, _covers)
    NEEDS(_covers)

public:
    bool IsLeftCoverOpen() const { return _isLeftCoverOpen; }
    bool IsMiddleCoverOpen() const { return _isMiddleCoverOpen; }
    bool IsRightCoverOpen() const { return _isRightCoverOpen; }
    bool AreAllOpen() const;

    /// Shuts all. They can be tapped again afterwards.
    void ResetCovers(engine::Reaction onComplete = {});
    void SetCoversInteractable(bool isInteractable);
    void OpenCover(Cover& cover, engine::Reaction onComplete);

private:
    std::vector<engine::Ref<Cover>> _covers;
    // Written only by OpenCover and ResetCovers, together with the covers' own flags; changing a
    // cover directly would leave these behind.
    bool _isLeftCoverOpen = false;
    bool _isMiddleCoverOpen = false;
    bool _isRightCoverOpen = false;
};

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
