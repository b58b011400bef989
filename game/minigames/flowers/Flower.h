#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/core/Reaction.h"
#include "game/minigames/flowers/FlowersConfig.h"
#include "game/services/Tinmoor2Event.h"
#include <memory>
#include <vector>

namespace engine
{
class Image;
class Tween;
} // namespace engine

namespace Tinmoor2::Helpers
{
class CircleUIGraphic;
}

namespace Tinmoor2::MiniGames::FlowersPuzzle
{

class Petal;

enum class FlowerType
{
    Big,
    Small
};
ENUM_NAMES(FlowerType, Big, Small)

/// Turns by one step when it is tapped within its circle.
class Flower : public engine::Component, public engine::PointerDownHandler
{
    REFLECT(Flower, engine::Component, _flowerType, _rotationDuration, _rotationAngle, _petals, _arcPetals)
    NEEDS(_petals, _arcPetals, _flowerImage, _circleUIGraphic)

public:
    FlowerType GetFlowerType() const { return _flowerType; }
    /// In the order of the places, as the flower stands now.
    const std::vector<engine::Ref<Petal>>& Petals() const { return _petals; }
    /// Around the small flower, where the bees fly along.
    const std::vector<engine::Ref<Petal>>& ArcPetals() const { return _arcPetals; }

    void Initialize(const FlowersConfig& config, bool isPresent);
    void SetIsPresent(bool isPresent);
    void SetInteractable(bool isInteractable) { _isInteracteble = isInteractable && _isPresent; }

    void Spin(engine::Reaction onStart, engine::Reaction onPlay, engine::Reaction onComplete);
    /// Nobody waits for the end of a turn, so a new move may have to bring it about.
    void EndSpin();
    /// After a turn each petal stands at another place.
    void UpdatePetals();

    void OnPointerDown(engine::PointerEvent& event) override;

private:
    FlowerType _flowerType = FlowerType::Big;
    float _rotationDuration = 0.5f; ///< seconds
    float _rotationAngle = 90;      ///< degrees
    std::vector<engine::Ref<Petal>> _petals;
    std::vector<engine::Ref<Petal>> _arcPetals;
    engine::Ref<engine::Image> _flowerImage;
    engine::Ref<Helpers::CircleUIGraphic> _circleUIGraphic;
    bool _isPresent = false;
    bool _isInteracteble = false;
    std::shared_ptr<engine::Tween> turn;
    float turnEnd = 0; ///< degrees

    /// What belongs to the places stays there while the petals turn.
    void ShiftPetalData();
    static void HandOnToBigFlower(engine::PointerEvent& event);
};

struct FlowerClickedEvent : Tinmoor2Event
{
    FlowersPuzzle::Flower* Flower;
};

} // namespace Tinmoor2::MiniGames::FlowersPuzzle
