/*
 * Labels a new category by its ID plus one, so ID 0 becomes "Category 1".
 */
#include "inventory/InvBin.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::InvBin)

namespace Vel
{

InvBin::InvBin(int id) : label("Category " + std::to_string(id + 1)), id(id) {}

} // namespace Vel
