#include "interaction/hotspots/MenuLink.h"
#include "engine/graphics/TextRenderer.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

class MenuLinkTest : public FrameworkTest
{
};

TEST_F(MenuLinkTest, ShowsTheLabelOfAPartOfAMenu)
{
    auto& element = engine::resources.Create<MenuElement>();
    element.title = "Save";
    auto& menu = engine::resources.Create<Menu>();
    menu.title = "Pause";
    menu.elements = {&element};
    KickStarter::menuManager()->menus = {&menu};

    auto& text = Add<engine::TextRenderer>();
    auto& link = text.Owner().AddComponent<MenuLink>();
    link.menuName = "Pause";
    link.elementName = "Save";
    link.setTextLabels = true;
    Run(0.1);
    EXPECT_EQ(text.text, "Save");
    EXPECT_FALSE(link.IsVisible());
    menu.TurnOn();
    EXPECT_TRUE(link.IsVisible());
}
