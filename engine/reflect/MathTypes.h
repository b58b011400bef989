#pragma once

namespace engine
{

class Type;
struct Curve;
struct Bounds;
struct Color;
struct Quaternion;
struct Rect;
struct Vector2;
struct Vector3;

// The field tables of the basic values, which know nothing of them.
const Type& ReflectedType(const Bounds*);
const Type& ReflectedType(const Color*);
const Type& ReflectedType(const Curve*);
const Type& ReflectedType(const Quaternion*);
const Type& ReflectedType(const Rect*);
const Type& ReflectedType(const Vector2*);
const Type& ReflectedType(const Vector3*);

} // namespace engine
