#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include <map>

namespace engine
{
class Texture;
}

namespace Vel
{

class Document;

/// A document that the player has found.
class DocumentInstance : public engine::Object
{
    REFLECT(DocumentInstance, engine::Object)

public:
    engine::Ref<Vel::Document> Document; ///< as designed
    int lastOpenPage = 1;                ///< the first is 1
    bool hasBeenViewed = false;

    DocumentInstance() = default;
    explicit DocumentInstance(Vel::Document* document);
    explicit DocumentInstance(int documentID);

    static bool IsValid(const DocumentInstance* instance) { return instance && instance->Document; }
    /// -1 without a document.
    int DocumentID() const;
    int CategoryID() const;

    /// The first page is 0.
    engine::Texture* GetPageTexture(int pageNumber) const;
    /// In place of the page's own; none for that one again.
    void SetPageTexture(int pageNumber, engine::Texture* texture);

private:
    std::map<int, engine::Ref<engine::Texture>> textureOverrideDict;

    void EnsureCategory();
};

} // namespace Vel
