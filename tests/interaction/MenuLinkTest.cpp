/*
 * Checks that a MenuLink finds an element by the names of its menu and itself, shows its label in
 * the text renderer beside it, and is visible once that menu is turned on.
 */
#include "interaction/hotspots/MenuLink.h"
#include "engine/graphics/TextRenderer.h"
#include "engine/reflect/Register.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

class MenuLinkTest : public FrameworkTest
{
};

class MenuSign : public MenuElement
{
    REFLECT(MenuSign, MenuElement)

public:
    std::string GetLabel(int /*slot*/, int /*language*/) const override { return title; }
};
REGISTER_TYPE(MenuSign)

TEST_F(MenuLinkTest, ShowsTheLabelOfAPartOfAMenu)
{
    const auto element = std::make_shared<MenuSign>();
    element->title = "Save";
    auto& menu = engine::resources.Create<Menu>();
    menu.title = "Pause";
    menu.elements = {element};
    KickStarter::menuManager()->menus = {&menu};
    // The running menus are built from the manager's list, so this has to follow once the list is
    // filled.
    KickStarter::playerMenus()->RebuildMenus();

    auto& text = Add<engine::TextRenderer>();
    auto& link = text.Owner().AddComponent<MenuLink>();
    link.menuName = "Pause";
    link.elementName = "Save";
    link.setTextLabels = true;
    Run(0.1);
    EXPECT_EQ(text.text, "Save");
    // The label is filled in although the menu is still off; visibility is a separate matter.
    EXPECT_FALSE(link.IsVisible());
    PlayerMenus::GetMenuWithName("Pause")->TurnOn();
    EXPECT_TRUE(link.IsVisible());
}
