/*
 * Declares a step that can override four sides of a character's rendering, each with its own
 * RenderLock, so that one can change while the others stay. AssignValues takes the values from
 * fields or parameters, Run starts the change, and ChangeScale and ChangeSprite are there for the
 * AnimEngine to call back. New sprite directions have a plain switch instead of a lock.
 */
#pragma once
#include "characters/SortingMap.h"
#include "characters/animation/SpriteDirectionData.h"
#include "scripting/Action.h"
#include "scripting/CharDirection.h"

namespace Vel
{

class Char;

// NoChange is the default of each lock in the step below, so a newly made step alters nothing
// until a lock or setNewDirections is chosen.
enum class RenderLock
{
    NoChange,
    Set,
    // Gives up an earlier override; for scale and direction this clears the character's lock flag.
    Release
};
ENUM_NAMES(RenderLock, NoChange, Set, Release)

/// Chooses what covers a character, how large it is and which way its sprite looks.
class ActionCharRender : public Action
{
    REFLECT(ActionCharRender, Action, _char, constantID, parameterID, isPlayer, playerID, renderLock_sorting, mapType,
            sortingOrder, sortingOrderParameterID, sortingLayer, sortingLayerParameterID, renderLock_scale, scale,
            scaleParameterID, renderLock_direction, direction, directionParameterID, renderLock_sortingMap, sortingMap,
            sortingMapConstantID, sortingMapParameterID, setNewDirections, spriteDirectionData)
    NEEDS(_char)
    STEP(Character, "Change rendering",
         "Overrides a Character's scale, sorting order, sprite direction or Sorting Map. This is intended mainly for "
         "2D games.")

public:
    engine::Ref<Char> _char;
    int constantID = 0;
    int parameterID = -1; ///< for the character, or the player's ID
    bool isPlayer = false;
    int playerID = -1; ///< -1 for the active one

    RenderLock renderLock_sorting = RenderLock::NoChange;
    // Decides which of the two values below is used: sortingOrder for OrderInLayer, otherwise
    // sortingLayer.
    SortingMapType mapType = SortingMapType::OrderInLayer;
    int sortingOrder = 0;
    int sortingOrderParameterID = -1;
    std::string sortingLayer;
    int sortingLayerParameterID = -1;

    RenderLock renderLock_scale = RenderLock::NoChange;
    // Read only when renderLock_scale is Set; 50 becomes a factor of 0.5.
    int scale = 100; ///< in percent
    int scaleParameterID = -1;

    // Of sprites alone

    RenderLock renderLock_direction = RenderLock::NoChange;
    CharDirection direction = CharDirection::Down;
    int directionParameterID = -1;

    RenderLock renderLock_sortingMap = RenderLock::NoChange;
    // Ignored on Release, when the followers are given no map.
    engine::Ref<SortingMap> sortingMap;
    int sortingMapConstantID = 0;
    int sortingMapParameterID = -1;

    bool setNewDirections = false;
    // Replaces the character's own data, but only when setNewDirections is true.
    SpriteDirectionData spriteDirectionData;

    /// A scale in percent
    static std::shared_ptr<ActionCharRender> CreateNew_StateMachine(Char* characterToAffect, RenderLock scaleLock,
                                                                    int newScale = 100);
    static std::shared_ptr<ActionCharRender> CreateNew_SpritesEngine(Char* characterToAffect, RenderLock scaleLock,
                                                                     int newScale, RenderLock directionLock,
                                                                     CharDirection newDirection);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

    // For the character's `AnimEngine`
    void ChangeScale(Char& character) const;
    void ChangeSprite(Char& character) const;

private:
    engine::Ref<Char> runtimeChar;
    engine::Ref<SortingMap> runtimeSortingMap;
};

} // namespace Vel
