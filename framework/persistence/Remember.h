#pragma once
#include "persistence/ConstantID.h"
#include "persistence/ScriptData.h"

namespace Vel
{

/// Records the state of one component of its object, and restores it when the scene opens again or a saved game is
/// loaded. A recorder is offered every record of its object, and takes only one of its own type.
class Remember : public ConstantID
{
    REFLECT(Remember, ConstantID, savePrevented)

public:
    bool savePrevented = false; ///< the state is frozen: records are marked, and a marked record restores nothing

    bool SavePrevented() const { return savePrevented; }
    void SetSavePrevented(bool value) { savePrevented = value; }

    virtual void LoadData(const std::string& /*text*/) {}
    /// For recorders that may need several frames; they override this in place of `LoadData`.
    virtual engine::Routine LoadDataCo(std::string text);
    /// The lower ones of a scene are restored first.
    virtual int LoadOrder() const { return 0; }

    /// Gives each record to the recorders that have its number, one after the other: by their load order, parents
    /// before their children, and then in the order of the records.
    static engine::Routine RestoreAll(std::vector<Remember*> remembers, std::vector<ScriptData> records);
};

} // namespace Vel
