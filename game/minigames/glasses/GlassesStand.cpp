/*
 * Keeps a stack of glasses in step with the order of its children and reports clicks to the
 * controller. _glassesStack runs from the bottom up, while the newest glass is child 0, so the two
 * orders are opposite. Initialize fills the stack, GetTopGlass and TryPutGlass change it during
 * play, and touches are passed on to the top glass.
 */
#include "game/minigames/glasses/GlassesStand.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "game/minigames/glasses/Glass.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include <ranges>

REGISTER_TYPE(Tinmoor2::MiniGames::GlassesPuzzle::GlassesStand)

namespace Tinmoor2::MiniGames::GlassesPuzzle
{

void GlassesStand::OnEnabled()
{
    _glassesStack.clear();
    Listen(_standButton->clicked, &GlassesStand::OnClicked);
}

std::vector<engine::Ref<Glass>> GlassesStand::ExtractAllGlasses()
{
    std::vector<engine::Ref<Glass>> glasses;
    // Reversed, the children come from the bottom glass up, which is the order in which Initialize
    // stacks them.
    for (const auto& child : Owner().GetChildren() | std::views::reverse)
    {
        Glass* glass = child->GetComponent<Glass>();
        if (!glass) continue;

        glass->Deselect();
        glasses.push_back(glass);
    }
    return glasses;
}

void GlassesStand::Initialize(std::span<const engine::Ref<Glass>> glasses, const std::vector<GlassModel>& models)
{
    _glassesStack.clear();
    for (std::size_t index = 0; index < glasses.size(); ++index)
    {
        // PutGlass does not compare sizes, so the models themselves must run from large to small.
        PutGlass(*glasses[index]);
        glasses[index]->Initialize(models[index]);
    }
}

void GlassesStand::PutGlass(Glass& glass)
{
    _glassesStack.push_back(&glass);
    glass.Owner().SetParent(&Owner(), false);
    glass.Owner().SetSiblingIndex(0);
}

bool GlassesStand::TryPutGlass(Glass& glass)
{
    if (static_cast<int>(_glassesStack.size()) >= _maxPlaces) return false;
    // Equal sizes may stack: on a top of value 1, a glass of 1 or 0 fits and one of 2 does not.
    if (!_glassesStack.empty() && _glassesStack.back()->GlassModel().glassSizeType < glass.GlassModel().glassSizeType)
        return false;

    PutGlass(glass);
    return true;
}

Glass* GlassesStand::GetTopGlass()
{
    if (_glassesStack.empty()) return nullptr;

    Glass* top = _glassesStack.back();
    _glassesStack.pop_back();
    return top;
}

bool GlassesStand::IsStandCorrectlyAssembled() const
{
    // An empty stand for None is done whatever _correctOccupiedPlaces says.
    if (_glassesStack.empty() && correctGlassMaterialType == GlassMaterialType::None) return true;

    return std::ranges::count(_glassesStack, correctGlassMaterialType,
                              [](const auto& glass)
                              { return glass->GlassModel().glassMaterialType; }) == _correctOccupiedPlaces;
}

void GlassesStand::SetInteractable(bool isInteractable)
{
    _standButton->isInteractable = isInteractable;
}

void GlassesStand::OnPointerDown(engine::PointerEvent& event)
{
    if (_glassesStack.empty() || !_standButton->CanBeUsed()) return;

    // Remembered so that the release goes to the same glass, even if another is on top by then.
    touchedGlass = &_glassesStack.back()->Owner();
    engine::Send(touchedGlass, &PointerDownHandler::OnPointerDown, event);
}

void GlassesStand::OnPointerUp(engine::PointerEvent& event)
{
    engine::Send(std::exchange(touchedGlass, nullptr), &PointerUpHandler::OnPointerUp, event);
}

void GlassesStand::OnClicked()
{
    LogPuzzle("Stand clicked: " + std::string(engine::NameOf(correctGlassMaterialType)));
    EventAggregator::Post(this, GlassesStandClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::GlassesPuzzle
