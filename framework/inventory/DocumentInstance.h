#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"

namespace Vel
{

class Document;

/// A document that the player has found.
class DocumentInstance : public engine::Object
{
    REFLECT(DocumentInstance, engine::Object)

public:
    engine::Ref<Vel::Document> Document; ///< as designed

    /// -1 without a document.
    int DocumentID() const;
};

} // namespace Vel
