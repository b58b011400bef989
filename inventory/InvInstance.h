#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"

namespace Vel
{

class Container;
class InvCollection;
class InvItem;

/// A stack of one item, wherever it lies.
class InvInstance : public engine::Object
{
    REFLECT(InvInstance, engine::Object)

public:
    int itemID = -1;
    int count = 0;
    engine::Ref<InvItem> invItem;

    /// The one test whether there is anything in a stack, which may be none.
    static bool IsValid(const InvInstance* invInstance);

    /// What holds the stack; may be none.
    InvCollection* GetSource() const;
    Container* GetSourceContainer() const;
};

} // namespace Vel
