/*
 * Checks the matrices that place objects and project views. Transforms scale, turn and move in
 * that order, and projections look along negative z and map the view to -1 to 1 on each axis.
 */
#include "engine/math/Matrix4.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Matrix4, ScalesThenTurnsThenMoves)
{
    const Matrix4 matrix = Matrix4::TRS({10, 0, 0}, Quaternion::FromEuler({0, 0, 90}), {2, 1, 1});
    // Scaling gives (2, 1, 0), the quarter turn (-1, 2, 0) and the move (9, 2, 0). A vector is a
    // direction, so MultiplyVector leaves out the move.
    EXPECT_EQ(matrix.MultiplyPoint({1, 1, 0}), Vector3(9, 2, 0));
    EXPECT_EQ(matrix.MultiplyVector({1, 1, 0}), Vector3(-1, 2, 0));

    const Matrix4 child = matrix * Matrix4::TRS({0, 5, 0}, {}, Vector3::One);
    EXPECT_EQ(child.MultiplyPoint({1, 1, 0}), matrix.MultiplyPoint({1, 6, 0}));
}

TEST(Matrix4, InverseUndoesTransformsAndProjections)
{
    const Matrix4 transform = Matrix4::TRS({1, -2, 3}, Quaternion::FromEuler({10, 20, 30}), {-2, 0.5f, 3});
    const Matrix4 projection = Matrix4::Frustum(-1, 2, -1, 1.5f, 1, 10);
    for (const Matrix4& matrix : {transform, projection, projection * transform})
    {
        const Matrix4 unchanged = matrix * matrix.Inverse();
        for (int row = 0; row < 4; ++row)
            for (int column = 0; column < 4; ++column)
                EXPECT_NEAR(unchanged(row, column), row == column ? 1 : 0, 1e-5f);
    }
}

TEST(Matrix4, AScaleOfZeroHasNoInverse)
{
    const Matrix4 flat = Matrix4::TRS({1, 2, 3}, Quaternion::FromEuler({0, 0, 45}), {0, 1, 1});
    // A flattened matrix can't be undone, and its inverse sends the point to zero instead of
    // giving NaN.
    EXPECT_EQ(flat.Inverse().MultiplyPoint({4, 5, 6}), Vector3::Zero);
}

TEST(Matrix4, ProjectsTheCornersOfTheView)
{
    const Matrix4 flat = Matrix4::Orthographic(-4, 4, -3, 3, 1, 11);
    EXPECT_EQ(flat.MultiplyPoint({4, -3, -1}), Vector3(1, -1, -1));
    EXPECT_EQ(flat.MultiplyPoint({-4, 3, -11}), Vector3(-1, 1, 1));

    const Matrix4 deep = Matrix4::Perspective(90, 2, 1, 11);
    // At 90 degrees the view reaches 1 up at a distance of 1, and twice that sideways.
    EXPECT_EQ(deep.MultiplyPointProjective({2, 1, -1}), Vector3(1, 1, -1));
    EXPECT_EQ(deep.MultiplyPointProjective({-22, 11, -11}), Vector3(-1, 1, 1));
    // A point level with the eye would be divided by 0, so it gives zero.
    EXPECT_EQ(deep.MultiplyPointProjective({1, 1, 0}), Vector3::Zero);
}
