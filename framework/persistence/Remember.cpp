#include "persistence/Remember.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Remember)

namespace Vel
{

engine::Routine Remember::LoadDataCo(std::string text)
{
    LoadData(text);
    co_return;
}

} // namespace Vel
