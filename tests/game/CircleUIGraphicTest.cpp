/*
 * Checks that a round canvas piece takes hits by its circle and not by its rectangle, measured in
 * screen pixels after the canvas has been scaled.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Screen.h"
#include "game/services/utility/CircleUIGraphic.h"
#include "tests/support/SceneTest.h"

TEST_F(SceneTest, OnlyTheCircleOfARoundPieceIsHit)
{
    auto& canvas = Add<engine::Canvas>("Canvas");
    auto& scaler = canvas.Owner().AddComponent<engine::CanvasScaler>();
    scaler.scaling = engine::CanvasScaling::ScaleWithScreenSize;
    // Half the screen's size in both directions gives the canvas a scale of 2, so the piece of 100
    // units covers 200 pixels and its circle has a radius of 100.
    scaler.referenceResolution = {engine::Screen::GetWidth() / 2.0f, engine::Screen::GetHeight() / 2.0f};
    engine::SceneObject& piece = AddObject("Piece");
    piece.SetParent(&canvas.Owner(), false);
    auto& rectangle = piece.AddComponent<engine::RectTransform>();
    rectangle.SetSize({100, 100});
    auto& circle = piece.AddComponent<Tinmoor2::Helpers::CircleUIGraphic>();
    circle._canvasTransform = canvas.GetComponent<engine::RectTransform>();
    RunFrame();

    const engine::Vector3 place = piece.transform.GetPosition();
    const engine::Vector2 middle(place.x, place.y);
    EXPECT_TRUE(circle.IsCircleUIRaycastValid(middle + engine::Vector2(99.9f, 0), nullptr));
    // (90, 90) is within the half width of 100 but about 127 pixels from the middle: inside the
    // rectangle, outside the circle.
    EXPECT_TRUE(rectangle.ContainsScreenPoint(middle + engine::Vector2(90, 90), nullptr));
    EXPECT_FALSE(circle.IsCircleUIRaycastValid(middle + engine::Vector2(90, 90), nullptr));
}
