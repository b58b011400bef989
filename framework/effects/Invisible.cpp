/*
 * Switches off the renderers of an object and, if wanted, of those below it, once at creation;
 * nothing here switches them on again.
 */
#include "effects/Invisible.h"
#include "engine/graphics/Renderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(Vel::Invisible)

namespace Vel
{

void Invisible::OnCreated()
{
    engine::Renderer* own = GetComponent<engine::Renderer>();
    if (own && affectOwnSceneObject) own->SetEnabled(false);
    if (childrenToAffect == ChildrenToAffect::None) return;

    const bool includeInactive = childrenToAffect == ChildrenToAffect::All;
    for (engine::Renderer* renderer : Owner().GetComponentsInChildren<engine::Renderer>(includeInactive))
    {
        // The object's own renderer is passed over, so that affectOwnSceneObject alone decides
        // about it.
        if (renderer != own) renderer->SetEnabled(false);
    }
}

} // namespace Vel
