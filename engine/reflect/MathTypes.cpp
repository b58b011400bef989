/*
 * Builds the field tables of the basic values from outside, so that these need no reflection code
 * of their own. Each registration defines one overload of ReflectedType, which callers select by
 * pointer type alone; the pointer itself is never read.
 */
#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include "engine/math/Curve.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Register.h"

// The table is built on the first call and shared by all later ones. REGISTER_VALUE(Vector2, x, y)
// gives a type named "engine::Vector2" with the fields x and y. The alias Self is needed because
// the per-field macro receives only the field's name.
#define REGISTER_VALUE(Class, ...)                                                                                     \
    const Type& ReflectedType(const Class*)                                                                            \
    {                                                                                                                  \
        using Self = Class;                                                                                            \
        static const Type type = []                                                                                    \
        {                                                                                                              \
            FieldCollector visit;                                                                                      \
            REFLECT_FOR_EACH(REGISTER_VALUE_FIELD, __VA_ARGS__)                                                        \
            return Type("engine::" #Class, nullptr, std::move(visit.fields), {}, {}, nullptr, {});                     \
        }();                                                                                                           \
        return type;                                                                                                   \
    }
// The member's spelling becomes the field's name, so renaming a member renames it in the table
// too.
#define REGISTER_VALUE_FIELD(field) visit.Add<decltype(Self::field)>(#field, offsetof(Self, field));

namespace engine
{

// MathTypes.h declares the other seven overloads, but not this one.
const Type& ReflectedType(const CurveKey*);

// A member that isn't listed here stays unknown to the table.
REGISTER_VALUE(Vector2, x, y)
REGISTER_VALUE(Vector3, x, y, z)
REGISTER_VALUE(Quaternion, x, y, z, w)
REGISTER_VALUE(Color, r, g, b, a)
REGISTER_VALUE(Rect, x, y, width, height)
REGISTER_VALUE(Bounds, center, extents)
REGISTER_VALUE(CurveKey, time, value, inTangent, outTangent)
REGISTER_VALUE(Curve, keys)

} // namespace engine
