/*
 * Finds the framework's fixed assets by name and keeps each in a static Ref, so a lookup is
 * repeated only while the Ref is empty.
 */
#include "kernel/Resource.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/resources/Resources.h"
#include "engine/shapes/Collider.h"
#include "kernel/References.h"

namespace Vel
{

Vel::References* Resource::References()
{
    if (!referencesAsset) referencesAsset = engine::resources.Load<Vel::References>(referencesName);
    if (!referencesAsset)
    {
        // When none loads under the fixed name, the first one already loaded serves.
        const std::vector<Vel::References*> loaded = engine::resources.GetLoaded<Vel::References>();
        if (!loaded.empty()) referencesAsset = loaded.front();
    }
    return referencesAsset;
}

void Resource::SetReferences(Vel::References* value)
{
    // Replaces what References() hands out; after null the next call searches again.
    referencesAsset = value;
}

engine::Collider* Resource::DragCollider()
{
    if (!dragColliderTemplate)
    {
        const engine::SceneObject* object = engine::resources.LoadTemplate(dragColliderName);
        // This is the template's own collider, not a copy, so changing it changes the template.
        if (object) dragColliderTemplate = object->GetComponent<engine::Collider>();
    }
    return dragColliderTemplate;
}

engine::Sprite* Resource::EmptySlot()
{
    if (!emptySlotAsset) emptySlotAsset = engine::resources.Load<engine::Sprite>(emptySlotName);
    if (!emptySlotAsset)
    {
        // Without a picture there is nothing to see, rather than a plain box.
        auto& texture = engine::resources.Create<engine::Texture>(emptySlotName);
        texture.SetPixels(1, 1, {0, 0, 0, 0});
        emptySlotAsset = &engine::resources.Create<engine::Sprite>(emptySlotName);
        // Made once and kept, so a project without this sprite still gets an answer that isn't
        // null.
        emptySlotAsset->texture = &texture;
    }
    return emptySlotAsset;
}

engine::SceneObject* Resource::BackgroundImageUI()
{
    if (!backgroundImageUITemplate) backgroundImageUITemplate = engine::resources.LoadTemplate(backgroundImageUIName);
    return backgroundImageUITemplate;
}

} // namespace Vel
