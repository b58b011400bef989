/*
 * Applies overrides of sorting, scale, sprite direction and sorting map to a character. Run
 * handles the sorting itself, then hands this step to the character's AnimEngine, for which
 * ChangeScale and ChangeSprite do the rest. AssignValues has to come first, as it resolves the
 * character and the sorting map that they use.
 */
#include "actions/character/ActionCharRender.h"
#include "characters/FollowSortingMap.h"
#include "characters/Player.h"
#include "characters/animation/AnimEngine.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCharRender)

namespace Vel
{

std::shared_ptr<ActionCharRender> ActionCharRender::CreateNew_StateMachine(Char* characterToAffect,
                                                                           RenderLock scaleLock, int newScale)
{
    const auto step = Action::CreateNew<ActionCharRender>();
    step->_char = characterToAffect;
    step->renderLock_scale = scaleLock;
    step->scale = newScale;
    return step;
}

std::shared_ptr<ActionCharRender> ActionCharRender::CreateNew_SpritesEngine(Char* characterToAffect,
                                                                            RenderLock scaleLock, int newScale,
                                                                            RenderLock directionLock,
                                                                            CharDirection newDirection)
{
    const auto step = CreateNew_StateMachine(characterToAffect, scaleLock, newScale);
    step->renderLock_direction = directionLock;
    step->direction = newDirection;
    return step;
}

void ActionCharRender::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    // Parameters overwrite these four fields in place, while the character and the map go to
    // runtime references, so _char and sortingMap stay as the designer set them.
    bind(sortingOrder, sortingOrderParameterID);
    bind(sortingLayer, sortingLayerParameterID);
    bind(scale, scaleParameterID);
    bind(direction, directionParameterID);
    bind(runtimeSortingMap, sortingMap, sortingMapConstantID, sortingMapParameterID);
    if (isPlayer) runtimeChar = AssignPlayer(playerID, parameters, parameterID);
    else bind(runtimeChar, _char, constantID, parameterID);
}

float ActionCharRender::Run()
{
    if (!runtimeChar) return 0;

    if (renderLock_sorting == RenderLock::Release) runtimeChar->ReleaseSorting();
    else if (renderLock_sorting == RenderLock::Set)
    {
        if (mapType == SortingMapType::OrderInLayer) runtimeChar->SetSorting(sortingOrder);
        else runtimeChar->SetSorting(sortingLayer);
    }
    AnimEngine* engine = runtimeChar->GetAnimEngine();
    // The engine's result becomes the step's own. Without an engine, only the sorting has been
    // changed.
    return engine ? engine->ActionCharRenderRun(*this) : 0;
}

void ActionCharRender::ChangeScale(Char& character) const
{
    if (renderLock_scale == RenderLock::NoChange) return;

    // Release clears the lock and returns just below, so this method leaves the character at the
    // scale it last had.
    character.lockScale = renderLock_scale == RenderLock::Set;
    if (!character.lockScale) return;

    // The cast keeps the fraction: 150 gives 1.5, where integer division would give 1.
    const float factor = static_cast<float>(scale) / 100;
    const AnimEngine* engine = character.GetAnimEngine();
    // Sprite characters take the factor in spriteScale; for the others it replaces the local scale
    // of the transform, equally on each axis.
    if (character.spriteChild || (engine && engine->isSpriteBased)) character.spriteScale = factor;
    else character.GetTransform().SetLocalScale(engine::Vector3::One * factor);
}

void ActionCharRender::ChangeSprite(Char& character) const
{
    if (renderLock_direction == RenderLock::Set) character.SetSpriteDirection(direction);
    if (renderLock_direction == RenderLock::Release) character.lockDirection = false;

    if (renderLock_sortingMap != RenderLock::NoChange)
    {
        // Release passes null to the followers, as does Set when no map was resolved.
        SortingMap* map = renderLock_sortingMap == RenderLock::Set ? runtimeSortingMap.Get() : nullptr;
        for (FollowSortingMap* follower : character.Owner().GetComponentsInChildren<FollowSortingMap>())
            follower->SetSortingMap(map);
    }
    if (!setNewDirections) return;

    // The data is copied first, so that CalcDirections works on the character's own data and the
    // step's stays as it was set up.
    character.spriteDirectionData() = spriteDirectionData;
    character.spriteDirectionData().isUpgraded = true;
    character.spriteDirectionData().CalcDirections();
}

} // namespace Vel
