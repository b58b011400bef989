/*
 * Checks the conversion between local and world placement, and between Euler angles and rotations.
 * Objects are built as parent and child, one of them is turned, moved, scaled or given a new
 * parent, and the results are read back from the other side. Turns about z are compared exactly,
 * while turns about several axes get a small tolerance.
 */
#include "tests/support/SceneTest.h"

using namespace engine;

class TransformTest : public SceneTest
{
};

TEST_F(TransformTest, TurnsInThePictureAreExact)
{
    Transform& parent = AddObject().transform;
    SceneObject& childObject = AddObject();
    childObject.SetParent(&parent.Owner());
    Transform& child = childObject.transform;

    struct
    {
        // What is set and what must be read, brought into the range from 0 up to 360: 725 is two
        // full turns and 5, and -90 is 270.
        float set, read;
    } const cases[] = {{90, 90}, {0, 0}, {360, 0}, {-90, 270}, {-0.0f, 0}, {725, 5}, {33.3f, 33.3f}};
    for (const auto [set, read] : cases)
    {
        parent.SetLocalEuler({0, 0, set});
        EXPECT_EQ(parent.GetEuler().z, read);
        // A comparison takes -0 and 0 for equal, so the sign is checked separately.
        EXPECT_FALSE(std::signbit(parent.GetEuler().z));

        // The child must cancel its parent's turn without a remainder, for example with 270
        // against 90.
        child.SetEuler({0, 0, 0});
        EXPECT_EQ(child.GetEuler().z, 0);
    }
    // Counting in whole tenths keeps rounding errors from adding up in the angle itself. Each of
    // the 3600 angles must survive the way through a quaternion.
    for (int tenths = 0; tenths < 3600; tenths++)
    {
        const float angle = static_cast<float>(tenths) / 10;
        parent.SetRotation(Quaternion::FromEuler({0, 0, angle}));
        EXPECT_EQ(parent.GetEuler().z, angle);
    }
    parent.SetLocalEuler({});
    // 360 steps of 15 degrees make 15 full turns, so any drift per step would show at the end.
    for (int turn = 0; turn < 360; ++turn)
        parent.Rotate({0, 0, 15});
    EXPECT_EQ(parent.GetLocalEuler().z, 0);
}

TEST_F(TransformTest, AnObjectKeepsItsPlaceInTheWorldWhenItGetsANewParent)
{
    Transform& parent = AddObject().transform;
    parent.SetPosition({10, 0, 0});
    parent.SetEuler({0, 0, 90});
    parent.SetLocalScale({2, 2, 2});

    SceneObject& object = AddObject();
    object.transform.SetPosition({10, 4, 0});
    object.SetParent(&parent.Owner());
    EXPECT_EQ(object.transform.GetPosition(), Vector3(10, 4, 0));
    // From the parent, the object is 4 up. Turned back by 90 degrees that is (4, 0, 0), and halved
    // for the scale of 2 it is (2, 0, 0).
    EXPECT_EQ(object.transform.GetLocalPosition(), Vector3(2, 0, 0));
    EXPECT_EQ(object.transform.GetEuler(), Vector3::Zero);
    EXPECT_EQ(object.transform.GetWorldScale(), Vector3::One);

    // The stamp of a child changes when its parent moves, though nothing was set on the child.
    const std::uint64_t before = object.transform.GetStamp();
    parent.SetPosition({0, 0, 0});
    EXPECT_NE(object.transform.GetStamp(), before);
    EXPECT_EQ(object.transform.GetPosition(), Vector3(0, 4, 0));

    // With false the local values are kept instead of the place in the world, so (2, 0, 0) now
    // counts from the origin.
    object.SetParent(nullptr, false);
    EXPECT_EQ(object.transform.GetPosition(), Vector3(2, 0, 0));
}

TEST_F(TransformTest, AMirroredParentTurnsThingsTheOtherWay)
{
    Transform& parent = AddObject().transform;
    parent.SetLocalScale({-2, 1, 1});
    for (const Vector3& parentTurn : {Vector3(0, 0, 20), Vector3(10, 20, 30)})
    {
        parent.SetLocalEuler(parentTurn);
        for (const Vector3& turn : {Vector3(0, 0, 30), Vector3(40, 50, 60)})
        {
            SceneObject& object = AddObject();
            object.transform.SetEuler(turn);
            // Noted before the parent is set, because neither gaining nor losing a mirrored parent
            // may change where the object points.
            const Vector3 up = object.transform.GetUp();
            object.SetParent(&parent.Owner());
            EXPECT_NEAR(Angle(object.transform.GetRotation(), Quaternion::FromEuler(turn)), 0, 0.1f);
            EXPECT_EQ(object.transform.GetUp(), up);
            object.SetParent(nullptr);
            EXPECT_NEAR(Angle(object.transform.GetRotation(), Quaternion::FromEuler(turn)), 0, 0.1f);
        }
    }
    // As its picture shows it
    parent.SetLocalEuler({});
    SceneObject& torch = AddObject();
    torch.SetParent(&parent.Owner());
    torch.transform.SetLocalEuler({0, 0, 30});
    // Mirrored in x, a local turn of 30 shows as -30, which reads as 330.
    EXPECT_EQ(torch.transform.GetEuler().z, 330);
    // The torch is at the origin, so the converted point is also a direction. The doubled width
    // bends it to about (0.76, 0.65) against an up of (0.5, 0.87), a dot product near 0.94, hence
    // the wide tolerance.
    EXPECT_NEAR(Dot(torch.transform.GetUp(), torch.transform.ToWorld({0, 1, 0}).Normalized()), 1, 0.1f);
}

TEST_F(TransformTest, YawIsTheOutermostTurn)
{
    Transform& transform = AddObject().transform;
    transform.SetEuler({0, 90, 0});
    EXPECT_EQ(transform.GetForward(), Vector3(1, 0, 0));
    // Three different turns at once come back only if SetEuler and ToEuler agree on their order.
    transform.SetEuler({30, 40, 50});
    const Vector3 euler = transform.GetRotation().ToEuler();
    EXPECT_NEAR(euler.x, 30, 1e-3);
    EXPECT_NEAR(euler.y, 40, 1e-3);
    EXPECT_NEAR(euler.z, 50, 1e-3);
}
