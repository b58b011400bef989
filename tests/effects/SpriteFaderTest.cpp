/*
 * Checks how a sprite's opacity moves over time, on active and inactive objects. The fixture gives
 * one object a sprite, a fader and a child with a sprite of its own; the tests start fades and
 * read the colours as frames run. A fade's duration counts for the whole way between the end
 * opacities, so one that starts in the middle is shorter.
 */
#include "effects/SpriteFader.h"
#include "engine/graphics/SpriteRenderer.h"
#include "tests/support/SceneTest.h"

using namespace Vel;

class SpriteFaderTest : public SceneTest
{
protected:
    engine::SceneObject& object = AddObject();
    engine::SpriteRenderer& sprite = object.AddComponent<engine::SpriteRenderer>();
    engine::SpriteRenderer& child = AddChild();
    SpriteFader& fader = object.AddComponent<SpriteFader>();

    engine::SpriteRenderer& AddChild() const
    {
        engine::SceneObject& part = AddObject("Part");
        part.SetParent(&object);
        return part.AddComponent<engine::SpriteRenderer>();
    }
};

TEST_F(SpriteFaderTest, AFadeTakesTheTimeThatIsLeftOfIt)
{
    EXPECT_FALSE(fader.IsFading());
    fader.SetAlpha(0.5f);
    fader.Fade(FadeType::fadeOut, 2);
    // Half of the way is left, so it takes 1 of the 2 seconds: 0.5 s bring it from 0.5 to 0.25.
    Run(0.5);
    EXPECT_NEAR(sprite.color.a, 0.25f, 0.02f);
    Run(0.6);
    EXPECT_EQ(sprite.color.a, 0);
    EXPECT_FALSE(fader.IsFading());
    EXPECT_TRUE(sprite.IsEnabled());
    EXPECT_EQ(child.color.a, 1);

    // A hidden sprite fades in from nothing, whatever it looked like.
    sprite.color.a = 1;
    sprite.SetEnabled(false);
    fader.Fade(FadeType::fadeIn, 1);
    EXPECT_TRUE(sprite.IsEnabled());
    EXPECT_EQ(fader.GetAlpha(), 0);
    fader.Fade(FadeType::fadeIn, 0);
    EXPECT_EQ(fader.GetAlpha(), 1);
    EXPECT_FALSE(fader.IsFading());
}

TEST_F(SpriteFaderTest, ChildrenFadeAlongBetweenTheGivenOpacities)
{
    engine::SceneObject& parent = AddObject("Parent");
    // Inactive while the fader is set up, so that it begins with these limits and the sprite's
    // 0.5.
    parent.SetActive(false);
    object.SetParent(&parent);
    auto& wide = object.AddComponent<SpriteFader>();
    wide.affectChildren = true;
    wide.minAlpha = 0.2f;
    wide.maxAlpha = 0.8f;
    sprite.color.a = 0.5f;
    parent.SetActive(true);
    EXPECT_FLOAT_EQ(wide.GetAlpha(), 0.5f);

    wide.Fade(FadeType::fadeOut, 0);
    EXPECT_FLOAT_EQ(child.color.a, 0.2f);
    wide.Fade(FadeType::fadeIn, 0);
    EXPECT_FLOAT_EQ(child.color.a, 0.8f);
}

TEST_F(SpriteFaderTest, AnInactiveObjectIsAtTheEndOfItsFade)
{
    fader.Fade(FadeType::fadeOut, 2);
    Run(0.5);
    object.SetActive(false);
    EXPECT_FALSE(fader.IsFading());
    EXPECT_EQ(sprite.color.a, 0);
    // Started on an inactive object, a fade is done at once; no 2 seconds pass after the
    // activation.
    fader.Fade(FadeType::fadeIn, 2);
    object.SetActive(true);
    EXPECT_EQ(sprite.color.a, 1);
}
