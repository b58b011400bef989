#pragma once
#include "engine/resources/Asset.h"

namespace Vel
{

/// The catalogue of script steps.
class ActionsManager : public engine::Asset
{
    REFLECT(ActionsManager, engine::Asset)
};

} // namespace Vel
