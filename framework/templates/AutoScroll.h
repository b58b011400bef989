#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <string_view>
#include <vector>

namespace engine
{
class Dropdown;
class RectTransform;
class Toggle;
} // namespace engine

namespace Vel::Templates::GraphicOptions
{

/// Keeps the selected entry of a dropdown's open list in view while the player goes through it by keys or a
/// controller. Lies on the dropdown's object, after the dropdown.
class AutoScroll : public engine::Component, public engine::SubmitHandler
{
    REFLECT(AutoScroll, engine::Component)

public:
    /// The list was opened.
    void OnSubmit() override;
    /// The first one with this name that can be seen; none when there is none.
    static engine::RectTransform* FindChild(const engine::SceneObject& parent, std::string_view objectName);
    void ApplyEvents();
    void SnapTo(engine::RectTransform* target);

private:
    engine::Ref<engine::Dropdown> dropdown;
    std::vector<engine::Ref<engine::Toggle>> toggleArray; ///< the entries
    engine::Ref<engine::RectTransform> inventoryScrollRectTransform;
    engine::Ref<engine::RectTransform> inventoryContentPanel;
    engine::Ref<engine::RectTransform> oldRect; ///< the entry that was selected before

    bool IsInView(const engine::RectTransform& entry) const;
};

} // namespace Vel::Templates::GraphicOptions
