#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class Image;
class Sprite;
} // namespace engine

namespace Tinmoor2::MiniGames::PicturePuzzle
{

/// Shows a piece of the picture, or waits outside for one.
class PicturePart : public engine::Component
{
    REFLECT(PicturePart, engine::Component, _partIndex, _isFixed)
    NEEDS(_innerImage)

public:
    static constexpr int EXTRA_PART_INDEX = -1;

    /// The piece, or `EXTRA_PART_INDEX`.
    int PartIndex() const { return _partIndex; }
    void SetPartIndex(int index) { _partIndex = index; }
    bool IsFixed() const { return _isFixed; }

    void Setup(int partIndex, engine::Sprite* sprite);
    engine::Sprite* GetSprite() const;

private:
    int _partIndex = EXTRA_PART_INDEX;
    bool _isFixed = false; ///< the shuffle leaves it alone
    engine::Ref<engine::Image> _innerImage;
};

} // namespace Tinmoor2::MiniGames::PicturePuzzle
