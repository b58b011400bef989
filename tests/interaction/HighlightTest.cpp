/*
 * Measures how a Highlight brightens its object, by reading the red channel of the sprite's
 * material. The fixture puts one renderer and one Highlight on the same object; the tests call the
 * highlight, let game time pass through After or Run, and compare the brightness, where 1 is
 * normal and 2 fully lit. Time runs on between the checks of a test, so an expectation builds on
 * those before it.
 */
#include "interaction/hotspots/Highlight.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SpriteRenderer.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

/// Half grey, with fades of a second.
class HighlightTest : public FrameworkTest
{
protected:
    engine::SpriteRenderer& renderer = Add<engine::SpriteRenderer>();
    // Has to stay below renderer, since AddHighlight already uses that field while this one is set
    // up.
    Highlight& highlight = AddHighlight();

    Highlight& AddHighlight()
    {
        renderer.GetOwnMaterial()->color = {0.5f, 0.5f, 0.5f, 0.8f};
        auto& added = renderer.Owner().AddComponent<Highlight>();
        added.fadeTime = 1;
        return added;
    }

    /// How bright the object is after so many seconds: 1 for normal.
    float After(double seconds)
    {
        Run(seconds);
        // A highlight may change the colour but has to leave the alpha from AddHighlight as it
        // was.
        EXPECT_FLOAT_EQ(renderer.materials[0]->color.a, 0.8f);
        return renderer.materials[0]->color.r / 0.5f;
    }
};

TEST_F(HighlightTest, FadesInAndBackFromWhereItIs)
{
    highlight.HighlightOn();
    EXPECT_NEAR(After(0.5), 1.5, 0.03);
    EXPECT_NEAR(After(1), 2, 0.001);
    highlight.HighlightOff();
    // A quarter of the one-second fade takes 2 down to 1.75. Turning on again starts from there,
    // so 0.1 seconds later it is 1.85, not 1.1.
    EXPECT_NEAR(After(0.25), 1.75, 0.03);
    highlight.HighlightOn();
    EXPECT_NEAR(After(0.1), 1.85, 0.03);
    highlight.HighlightOff();
    EXPECT_NEAR(After(1), 1, 0.001);
}

TEST_F(HighlightTest, InstantOnesStayAndTheNextFadesAgain)
{
    highlight.HighlightOn();
    Run(1.1);
    highlight.HighlightOff();
    Run(1.1);
    highlight.HighlightOnInstant();
    EXPECT_NEAR(After(0.5), 2, 0.001);
    highlight.HighlightOffInstant();
    EXPECT_NEAR(After(0.1), 1, 0.001);
    highlight.HighlightOn();
    EXPECT_NEAR(After(0.5), 1.5, 0.03);
}

TEST_F(HighlightTest, AFlashEndsAndAPulseGoesOn)
{
    highlight.flashHoldTime = 0.5f;
    highlight.Flash();
    // The fade in ends at 1 second and the hold at 1.5, so 1.25 is still full. At 2 seconds the
    // fade out is half done, and at 2.5 it is over.
    EXPECT_NEAR(After(1.25), 2, 0.001);
    EXPECT_NEAR(After(0.75), 1.5, 0.05);
    EXPECT_NEAR(After(1), 1, 0.001);

    highlight.Pulse();
    EXPECT_NEAR(After(1), 2, 0.05);
    EXPECT_NEAR(After(1), 1, 0.05);
    EXPECT_NEAR(After(1), 2, 0.05);
}

TEST_F(HighlightTest, WithoutAFadeTimeItIsAtOnce)
{
    highlight.fadeTime = 0;
    highlight.HighlightOn();
    EXPECT_EQ(After(0.05), 2);
    highlight.HighlightOff();
    EXPECT_EQ(After(0.05), 1);
}

TEST_F(HighlightTest, AMinimumShowsWhileNothingIsHighlighted)
{
    highlight.SetMinHighlight(0.5f);
    EXPECT_NEAR(After(0.05), 1.5, 0.001);
    // Turning off falls back to the minimum, not to normal: 1 + 0.5 gives 1.5.
    highlight.HighlightOff();
    EXPECT_NEAR(After(0.05), 1.5, 0.001);
    // A minimum below zero does not darken the object; it stays at 1.
    highlight.SetMinHighlight(-1);
    EXPECT_NEAR(After(0.05), 1, 0.001);
}

TEST_F(HighlightTest, FindsTheColourByItsOtherUsualName)
{
    auto& other = Add<engine::SpriteRenderer>();
    other.GetOwnMaterial()->colorName = "_BaseColor";
    other.GetOwnMaterial()->color = {0.5f, 0.5f, 0.5f, 1};
    auto& added = other.Owner().AddComponent<Highlight>();
    added.fadeTime = 0;
    added.HighlightOn();
    Run(0.1);
    EXPECT_EQ(other.materials[0]->color.r, 1);
}
