#pragma once
#include "persistence/ConstantID.h"
#include "persistence/GlobalLocal.h"
#include "persistence/TransformData.h"

namespace Vel
{

class Char;

/// Records where an object is, whose child it is, and whether it is there at all. Its records come before those of all
/// recorders.
class RememberTransform : public ConstantID
{
    REFLECT(RememberTransform, ConstantID, saveParent, saveScenePresence, linkedTemplateID, transformSpace, loadOrder,
            savePrevented)

public:
    bool saveParent = false;
    /// An object that was gone when the scene was left is gone on return; one that had come is made from its template.
    bool saveScenePresence = false;
    int linkedTemplateID = 0; ///< constant ID of that template; 0 when it has the object's own
    GlobalLocal transformSpace = GlobalLocal::Global;
    int loadOrder = 0; ///< the lower ones of a scene are restored first
    bool savePrevented = false;

    bool SavePrevented() const { return savePrevented; }
    void SetSavePrevented(bool value) { savePrevented = value; }
    /// Lies in one of the character's hands.
    bool IsHeldBy(const Char& character) const;

    void OnSpawn() override;
    TransformData SaveTransformData() const;
    void LoadTransformData(const TransformData& data);

private:
    void SaveParent(TransformData& data) const;
    void LoadParent(const TransformData& data);
    void PutIntoHand(Char* character, const TransformData& data);
};

} // namespace Vel
