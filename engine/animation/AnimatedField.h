#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Type.h"
#include <optional>
#include <string>

namespace engine
{

class Component;
class SceneObject;

/// Something that an animated field can be: numbers, flags and enumerators are the number.
struct AnimatedValue
{
    float number = 0;
    RefBase reference = {};
    std::string text = {};
};

/// A field that a clip changes, found by its names in the field tables.
class AnimatedField
{
public:
    AnimatedField(std::string child, const std::string& component, std::string field);

    /// Whether there is such a field, and it can be animated.
    bool IsValid() const { return type; }
    bool IsAngle() const { return isAngle; }
    /// 0 to 2 for the animated object's own position along x, y and z, 3 to 5 for its angles; else -1.
    int GetRootAxis() const { return rootAxis; }
    bool IsNumber() const { return type->kind != Kind::Text && type->kind != Kind::Reference; }
    /// Whether the change enables or activates something, which then does things of its own.
    bool IsSwitch() const { return !component || isEnabledFlag; }
    /// The value that a text in a clip stands for; none when it stands for nothing.
    std::optional<AnimatedValue> Parse(const std::string& text) const;

    /// None when the object hasn't got it.
    Object* FindTarget(const SceneObject& root) const;
    AnimatedValue Read(const Object& target) const;
    /// False when it had that value already.
    bool Write(Object& target, const AnimatedValue& value) const;

    bool operator==(const AnimatedField& other) const;

private:
    std::string child;
    const Type* component = nullptr; ///< none for the object's active flag
    const FieldType* type = nullptr;
    std::size_t offset = 0;
    bool isAngle = false;
    int rootAxis = -1;
    bool isEnabledFlag = false;
};

} // namespace engine
