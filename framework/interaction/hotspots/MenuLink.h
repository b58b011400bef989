#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <string>

namespace engine
{
class TextRenderer;
}

namespace Vel
{

class Menu;
class MenuElement;

/// Ties an object of the scene to a part of a menu: it can show that part's label, and be clicked in its place.
class MenuLink : public engine::Component
{
    REFLECT(MenuLink, engine::Component, menuName, elementName, slot, setTextLabels)
    REFLECT_OPERATIONS(Interact)

public:
    std::string menuName;
    std::string elementName;
    int slot = 0;
    bool setTextLabels = false; ///< on the object's text

    std::string GetLabel(int languageNumber) const;
    bool IsVisible() const;
    void Interact();

protected:
    void OnStarted() override;
    void OnPhysicsStep() override;

private:
    engine::Ref<Menu> menu;
    engine::Ref<MenuElement> element;
    engine::Ref<engine::TextRenderer> textMesh;
};

} // namespace Vel
