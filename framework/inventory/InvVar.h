#pragma once
#include "scripting/GVar.h"

namespace Vel
{

/// A property of an item, a document, an objective or a scene.
class InvVar : public GVar
{
    REFLECT(InvVar, GVar)
};

} // namespace Vel
