/*
 * Dresses a glass from its model and moves it in and out of its stand's layout.
 */
#include "game/minigames/glasses/Glass.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::GlassesPuzzle::Glass)

namespace Tinmoor2::MiniGames::GlassesPuzzle
{

void Glass::Initialize(const GlassesPuzzle::GlassModel& model)
{
    _glassModel = model;
    _glassImage->sprite = model.GlassSprite;
    _glassImage->SetNativeSize();
    _rectTransform->SetAnchoredPosition({});
    Deselect();
}

void Glass::PickUpSelectedGlass()
{
    // The layout must let go first, or it could undo the shift. Deselect does not take the shift
    // back and leaves the placing to the layout.
    _layoutElement->ignoresLayout = true;
    const engine::Vector2 shift = {0, _glassModel.SelectedYPositionShift};
    _rectTransform->SetAnchoredPosition(_rectTransform->GetAnchoredPosition() + shift);
}

void Glass::Deselect()
{
    _layoutElement->ignoresLayout = false;
}

} // namespace Tinmoor2::MiniGames::GlassesPuzzle
