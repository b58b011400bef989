/*
 * Describes one palette entry: the texts and the icon that present it, and the object that serves
 * as its template. The fields are filled through reflection, as the class offers only getters.
 */
#pragma once
#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include <string>

namespace engine
{
class SceneObject;
class Texture;
} // namespace engine

namespace Vel
{

/// An object that designers can add to a scene, as their palette offers it.
class SceneManagerTemplateData : public engine::Object
{
    REFLECT(SceneManagerTemplateData, engine::Object, category, label, description, icon, templateObject)

public:
    const std::string& Category() const { return category; }
    const std::string& Label() const { return label; }
    const std::string& Description() const { return description; }
    engine::Texture* Icon() const { return icon; }
    engine::SceneObject* Template() const { return templateObject; }

    // The description may be empty; an entry lacking any of the other four is not valid.
    bool IsValid() const { return !category.empty() && !label.empty() && icon.Get() && templateObject.Get(); }

private:
    std::string category;
    std::string label;
    std::string description;
    engine::Ref<engine::Texture> icon;
    engine::Ref<engine::SceneObject> templateObject;
};

} // namespace Vel
