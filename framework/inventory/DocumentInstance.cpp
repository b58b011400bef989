#include "inventory/DocumentInstance.h"
#include "engine/reflect/Register.h"
#include "inventory/Document.h"

REGISTER_TYPE(Vel::DocumentInstance)

namespace Vel
{

int DocumentInstance::DocumentID() const
{
    return Document ? Document->ID : -1;
}

} // namespace Vel
