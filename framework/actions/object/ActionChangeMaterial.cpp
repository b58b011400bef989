/*
 * Replaces one material on an object's renderer. AssignValues finds the object, which for a player
 * means the one that carries the renderer, and Run swaps the entry in the renderer's material list
 * and ends at once.
 */
#include "actions/object/ActionChangeMaterial.h"
#include "characters/Player.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionChangeMaterial)

namespace Vel
{

std::shared_ptr<ActionChangeMaterial> ActionChangeMaterial::CreateNew(engine::SceneObject* objectToAffect,
                                                                      engine::Material* newMaterial, int materialIndex)
{
    const auto step = Action::CreateNew<ActionChangeMaterial>();
    step->obToAffect = objectToAffect;
    step->newMaterial = newMaterial;
    step->materialIndex = materialIndex;
    return step;
}

void ActionChangeMaterial::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(newMaterial, newMaterialParameterID);
    bind(runtimeObToAffect, obToAffect, constantID, parameterID);
    if (!isPlayer) return;

    // The same parameterID that names an object above names the player here; the object bound from
    // it is overwritten below.
    const Player* player = AssignPlayer(playerID, parameters, parameterID);
    const engine::Renderer* renderer =
        player && player->spriteChild ? player->spriteChild->GetComponent<engine::Renderer>() : nullptr;
    // The sprite child comes first, and the search through the children is made only if it is
    // absent or has no renderer of its own.
    if (player && !renderer) renderer = player->Owner().GetComponentInChildren<engine::Renderer>();
    // Keeps the renderer's owner rather than the player, because Run looks for a renderer on this
    // very object and not below it.
    runtimeObToAffect = renderer ? &renderer->Owner() : nullptr;
}

float ActionChangeMaterial::Run()
{
    auto* renderer = runtimeObToAffect ? runtimeObToAffect->GetComponent<engine::Renderer>() : nullptr;
    // An index outside the list is ignored instead of extending it: with two materials only 0 and
    // 1 have an effect. An empty newMaterial leaves the old one in place.
    if (renderer && newMaterial && materialIndex >= 0 && materialIndex < std::ssize(renderer->materials))
        renderer->materials[materialIndex] = newMaterial;
    return 0;
}

} // namespace Vel
