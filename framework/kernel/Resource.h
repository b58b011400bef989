#pragma once
#include "engine/core/Ref.h"

namespace engine
{
class Collider;
class SceneObject;
class Sprite;
} // namespace engine

namespace Vel
{

class References;

/// The assets that the framework finds by their fixed names. Each is loaded once; one that is missing is looked for
/// again at the next call.
class Resource
{
public:
    static constexpr const char* referencesName = "References";
    static constexpr const char* persistentEngine = "PersistentEngine";
    static constexpr const char* backgroundImageUIName = "BackgroundImageUI";
    static constexpr const char* dragColliderName = "DragCollider";
    static constexpr const char* emptySlotName = "EmptySlot";

    static Vel::References* References();
    static void SetReferences(Vel::References* value);
    static engine::Collider* DragCollider();
    static engine::Sprite* EmptySlot();
    static engine::SceneObject* BackgroundImageUI();

private:
    inline static engine::Ref<Vel::References> referencesAsset;
    inline static engine::Ref<engine::Collider> dragColliderTemplate;
    inline static engine::Ref<engine::Sprite> emptySlotAsset;
    inline static engine::Ref<engine::SceneObject> backgroundImageUITemplate;
};

} // namespace Vel
