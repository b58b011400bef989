/*
 * Runs placement steps in short lists and checks where objects end up: draggables on tracks, ray
 * hits, teleports, parents, copies of templates and recorded positions. A test builds its objects,
 * starts a list and reads the objects themselves or the log that the marker steps write. Taking
 * the log also empties it, so an expectation sees just what was added since the last one. Where a
 * step needs time, the test lets frames pass between starting the list and looking at the result.
 */
#include "actions/moveable/ActionMoveableCheck.h"
#include "actions/moveable/ActionTrackCheck.h"
#include "actions/moveable/ActionTrackRegion.h"
#include "actions/moveable/ActionTrackSet.h"
#include "actions/object/ActionInstantiate.h"
#include "actions/object/ActionParent.h"
#include "actions/object/ActionTeleport.h"
#include "actions/object/ActionTransformRecord.h"
#include "actions/physics/ActionRaycast.h"
#include "characters/Player.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/shapes/BoxCollider.h"
#include "interaction/dragging/DragTrack_Straight.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "inventory/InvItem.h"
#include "navigation/Marker.h"
#include "persistence/remember/RememberTransform.h"
#include "scripting/GVar.h"
#include "tests/scripting/ScriptTest.h"

using namespace Vel;
using engine::Vector3;

class PlacementStepsTest : public ScriptTest
{
protected:
    // Puts the check in front of a marker step, so the marker is logged just when the check lets
    // the list go on. The log is read with no frame in between, so the check has to answer at
    // once. Entries left over from an earlier list would count as a yes, so take the log before
    // calling this.
    bool IsTrue(const std::shared_ptr<ActionCheck>& check)
    {
        AddList({check, Step("yes")}).Interact();
        return !TakeLog().empty();
    }
};

// --- Tracks ---

TEST_F(PlacementStepsTest, MovesDraggablesAlongTheirTracksAndBetweenThem)
{
    auto& track = Add<DragTrack_Straight>("Track");
    auto region = std::make_shared<TrackSnapData>();
    // The ID is what the steps below ask for, while the test keeps its own pointer to the same
    // region and so sees it being switched off.
    region->id = 3;
    region->positionAlong = 0.5f;
    track.allTrackSnapData = {region};
    auto& other = Add<DragTrack_Straight>("Other");

    engine::SceneObject& object = AddObject("Handle");
    // Inactive while it is put together, so that the collider and the track are in place by the
    // time the handle becomes active.
    object.SetActive(false);
    object.AddComponent<engine::BoxCollider3D>();
    auto& handle = object.AddComponent<Moveable_Drag>();
    handle.track = &track;
    object.SetActive(true);
    Run(0.2);

    const auto isAt = [&](float position, IntCondition condition)
    { return IsTrue(ActionTrackCheck::CreateNew(&handle, position, condition)); };

    // The handle stays at 0.46 and isn't pulled to the region's 0.5. Equality allows a margin: 0.5
    // is 0.04 away and counts as equal, 0.4 is 0.06 away and doesn't. LessThan compares exactly,
    // and 0.46 is below 0.47.
    AddList({ActionTrackSet::CreateNew(&handle, 0.46f)}).Interact();
    Run(0.1);
    EXPECT_TRUE(isAt(0.5f, IntCondition::EqualTo));
    EXPECT_FALSE(isAt(0.4f, IntCondition::EqualTo));
    EXPECT_TRUE(isAt(0.47f, IntCondition::LessThan)); // where no margin counts
    // A whole number in place of a position asks for the region with that ID. The handle at 0.46
    // is near enough to the region's centre at 0.5 to be inside it.
    EXPECT_TRUE(IsTrue(ActionTrackCheck::CreateNew(&handle, 3)));
    EXPECT_FALSE(IsTrue(ActionMoveableCheck::CreateNew(&handle)));

    AddList({ActionTrackRegion::CreateNew(&track, 3, false)}).Interact();
    EXPECT_FALSE(region->IsEnabled());

    // The list has to wait for the move: nothing is logged right after the start, and the marker
    // follows once the handle has arrived.
    AddList({ActionTrackSet::CreateNew(&handle, 1, 200, false, false, 0, true), Step("there")}).Interact();
    EXPECT_EQ(TakeLog(), Log());
    Run(10);
    EXPECT_EQ(TakeLog(), Log{"there"});
    EXPECT_TRUE(isAt(1, IntCondition::EqualTo));

    // Onto another track, played or skipped
    const auto change = ActionTrackSet::CreateNew(&handle, 0.25f, 200, false, false, 0, true);
    change->newTrack = &other;
    // No time passes after skipping, so both the new track and the position 0.25 must be set
    // within the call, although the same step when played would take a while.
    AddList({change, Step("changed")}).Skip();
    EXPECT_EQ(TakeLog(), Log{"skip changed"});
    EXPECT_EQ(handle.track, &other);
    const auto onTrack = ActionTrackCheck::CreateNew(&handle, 0.25f, IntCondition::EqualTo);
    EXPECT_TRUE(IsTrue(onTrack));
    // The position still matches, but the check now asks for the track that the handle has left,
    // and that alone makes it fail.
    onTrack->dragTrack = &track;
    EXPECT_FALSE(IsTrue(onTrack));
}

// --- Rays ---

TEST_F(PlacementStepsTest, ARayTellsWhatItHitsAndWhere)
{
    // Fires the ray from a list of its own and hands back what the ray wrote into the list's
    // parameters: the object in 0, the position in 1. The parameters are new for each call, so a
    // miss leaves the object null instead of showing the hit before it. Interact is followed by no
    // frame, so the result must be there when it returns.
    const auto run = [&](const std::shared_ptr<ActionRaycast>& ray)
    {
        auto& list = AddList({ray, Step("hit")});
        list.useParameters = true;
        list.parameters = {std::make_shared<ActionParameter>(0), std::make_shared<ActionParameter>(1)};
        list.parameters[1]->parameterType = ParameterType::Vector3;
        ray->detectedSceneObjectParameterID = 0;
        ray->detectedPositionParameterID = 1;
        list.Interact();
        return std::pair(list.parameters[0]->sceneObject, list.parameters[1]->vector3Value);
    };
    auto& from = Add<Marker>("From");
    const auto ray = std::make_shared<ActionRaycast>();
    ray->originTransform = &from.GetTransform();
    ray->layerMask = engine::allLayers;

    // In a solid scene, forwards
    settings->cameraPerspective = CameraPerspective::ThreeD;
    auto& wall = Add<engine::BoxCollider3D>("Wall");
    // The box reaches half a unit from its centre, so its near side is at 5 - 0.5 = 4.5, where the
    // ray from the origin is expected to end.
    wall.GetTransform().SetPosition({0, 0, 5});
    RunFrame();
    auto hit = run(ray);
    EXPECT_EQ(hit.first, &wall.Owner());
    EXPECT_NEAR(hit.second.z, 4.5f, 0.01f);

    // Three units end short of the near side at 4.5. With a set destination the ray reaches as far
    // as that object, so the same distance no longer stops it from hitting.
    ray->distance = 3;
    hit = run(ray);
    EXPECT_FALSE(hit.first);
    ray->directionMode = ActionRaycast::DirectionMode::ToSetDestination;
    ray->destinationTransform = &wall.GetTransform();
    EXPECT_EQ(run(ray).first, &wall.Owner());

    // In a flat one, as the marker points
    settings->cameraPerspective = CameraPerspective::TwoD;
    auto& roof = Add<engine::BoxCollider>("Roof");
    // In a flat scene the unturned marker points up the y axis, and the roof is 2 above it, within
    // the distance of 3 that is still set. Its depth of 7 doesn't matter, and the hit is reported
    // at depth 0.
    roof.GetTransform().SetPosition({0, 2, 7});
    ray->directionMode = ActionRaycast::DirectionMode::FromOriginForward;
    hit = run(ray);
    EXPECT_EQ(hit.first, &roof.Owner());
    EXPECT_EQ(hit.second.z, 0);
}

// --- Places ---

TEST_F(PlacementStepsTest, TeleportsToMarkersSeenFromElsewhere)
{
    engine::SceneObject& box = AddObject("Box");
    auto& marker = Add<Marker>("Marker");
    marker.GetTransform().SetPosition({1, 2, 0});
    engine::SceneObject& ship = AddObject("Ship");
    ship.transform.SetPosition({10, 0, 0});
    ship.transform.SetEuler({0, 0, 90});

    const auto teleport = ActionTeleport::CreateNew(&box, &marker, false);
    AddList({teleport}).Interact();
    EXPECT_EQ(box.transform.GetPosition(), Vector3(1, 2, 0));

    // The marker's place is now taken as an offset in the ship's own space. Turned by 90 degrees,
    // (1, 2) becomes (-2, 1), and with the ship at (10, 0) that gives (8, 1). The rotations add up
    // likewise: 0 of the marker and 90 of the ship. The turn leaves rounding errors, hence the
    // tolerance.
    teleport->positionRelativeTo = PositionRelativeTo::RelativeToSceneObject;
    teleport->relativeSceneObject = &ship;
    teleport->copyRotation = true;
    AddList({teleport}).Interact();
    EXPECT_LT((box.transform.GetPosition() - Vector3(8, 1, 0)).Length(), 0.001f);
    EXPECT_NEAR(box.transform.GetEuler().z, 90, 0.1f);

    // The player can't be placed by its own place.
    Player& player = AddPlayer({5, 5});
    const auto own = ActionTeleport::CreateNew(nullptr, &marker);
    own->isPlayer = true;
    // Were the offset applied, the player would land at (5, 5) + (1, 2) = (6, 7). The setting is
    // passed over and the marker's own place is used.
    own->positionRelativeTo = PositionRelativeTo::RelativeToPlayer;
    AddList({own}).Interact();
    EXPECT_EQ(engine::Vector2(player.GetTransform().GetPosition()), engine::Vector2(1, 2));
}

TEST_F(PlacementStepsTest, ChildrenOfWhatIsKeptComeBackToTheirScene)
{
    engine::SceneObject& hand = AddObject("Hand");
    engine::SceneObject& cup = AddObject("Cup");
    const auto give = ActionParent::CreateNew_SetParent(&cup, &hand.transform);
    give->setPosition = true;
    // Counted from the new parent, which is why the local position is checked.
    give->newPosition = {0, 1, 0};
    AddList({give}).Interact();
    EXPECT_EQ(cup.GetParent(), &hand);
    EXPECT_EQ(cup.transform.GetLocalPosition(), Vector3(0, 1, 0));

    // The hand leaves the active scene for the one that outlasts loads, and the cup goes with it
    // as its child. Clearing the parent alone would leave the cup there, so the step also has to
    // move it back.
    engine::scenes.KeepAcrossLoads(hand);
    AddList({ActionParent::CreateNew_ClearParent(&cup)}).Interact();
    EXPECT_FALSE(cup.GetParent());
    EXPECT_EQ(cup.GetScene(), engine::scenes.GetActive());
}

TEST_F(PlacementStepsTest, CopiesOfTemplatesComeAndGo)
{
    WriteFile("templates/Apple.json", R"({"name": "Apple", "position": [0, 1, 0], "components": [
        {"type": "RememberTransform", "constantID": 7, "retainInTemplate": true, "saveScenePresence": true}]})");
    OpenProject();
    engine::SceneObject* apple = engine::resources.LoadTemplate("Apple");
    ASSERT_TRUE(apple);
    engine::SceneObject& table = AddObject("Table");
    table.transform.SetPosition({5, 0, 0});
    const auto find = [] { return engine::scenes.FindObject("Apple"); };

    const auto add = ActionInstantiate::CreateNew_Add(apple);
    // The template's own position serves as the offset from the table: (5, 0, 0) + (0, 1, 0) = (5,
    // 1, 0).
    add->positionRelativeTo = PositionRelativeTo::RelativeToSceneObject;
    add->relativeSceneObject = &table;
    add->constantID = 7;
    AddList({add}).Interact();
    RunFrame();
    ASSERT_TRUE(find());
    EXPECT_EQ(find()->transform.GetPosition(), Vector3(5, 1, 0));

    // Its recorder could tell a second one only by the template's number.
    engine::LogCapture log;
    AddList({add}).Interact();
    EXPECT_TRUE(log.Contains("Apple is already present in the scene."));
    EXPECT_EQ(engine::scenes.FindAll<RememberTransform>().size(), 1u);

    // The apple from above is still there, so the replacement is refused as well. The table must
    // survive that, or it would be lost with nothing in its place.
    const auto change = ActionInstantiate::CreateNew_Replace(apple, &table);
    change->constantID = 7;
    AddList({change}).Interact();
    RunFrame();
    EXPECT_TRUE(engine::scenes.FindObject("Table"));

    // With the first copy gone its number is free again, and the replacement that was refused
    // before now succeeds.
    AddList({ActionInstantiate::CreateNew_Remove(find())}).Interact();
    RunFrame();
    EXPECT_FALSE(find());

    AddList({change}).Interact();
    RunFrame();
    EXPECT_FALSE(engine::scenes.FindObject("Table"));
    ASSERT_TRUE(find());
    // A replacement takes over the table's position as it is, without adding the template's (0, 1,
    // 0).
    EXPECT_EQ(find()->transform.GetPosition(), Vector3(5, 0, 0));
}

TEST_F(PlacementStepsTest, AnItemWithoutATemplateLeavesTheStepItsOwn)
{
    WriteFile("templates/Apple.json", R"({"name": "Apple"})");
    WriteFile("templates/Pear.json", R"({"name": "Pear"})");
    OpenProject();
    AddItem(1);
    AddItem(2).linkedTemplate = engine::resources.LoadTemplate("Pear");
    const auto add = ActionInstantiate::CreateNew_Add(engine::resources.LoadTemplate("Apple"));
    // The item held by parameter 0 decides which template is used. Item 1 has none linked, so the
    // step keeps its own, the apple; item 2 brings the pear.
    add->parameterID = 0;
    const auto item = std::make_shared<ActionParameter>(0);
    item->parameterType = ParameterType::InventoryItem;
    for (const auto& [itemID, name] : {std::pair(1, "Apple"), {2, "Pear"}})
    {
        item->intValue = itemID;
        // Run by hand without a list, so the parameters have to be passed in before each run.
        add->AssignValues({item});
        add->Run();
        EXPECT_TRUE(engine::scenes.FindObject(name)) << itemID;
    }
}

TEST_F(PlacementStepsTest, RecordsWhereAnObjectIs)
{
    auto variable = std::make_shared<GVar>();
    variable->type = VariableType::Vector3;
    // The scene and the test share this variable, so the lambda below can read what the step has
    // written without looking it up.
    KickStarter::localVariables()->localVars = {variable};
    engine::SceneObject& shelf = AddObject("Shelf");
    shelf.transform.SetPosition({2, 0, 0});
    engine::SceneObject& book = AddObject("Book");
    book.SetParent(&shelf);
    book.transform.SetLocalPosition({1, 0, 0});

    const auto record = [&](bool inWorldSpace)
    {
        AddList({ActionTransformRecord::CreateNew(&book, ActionTransformRecord::TransformRecordType::Position,
                                                  inWorldSpace, VariableLocation::Local, 0)})
            .Interact();
        return variable->Vector3Value();
    };
    // The book is 1 along from a shelf at 2, so it is at 3 in the world and at 1 seen from its
    // parent.
    EXPECT_EQ(record(true), Vector3(3, 0, 0));
    EXPECT_EQ(record(false), Vector3(1, 0, 0));
}
