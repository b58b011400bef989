/*
 * Mirrors an integer between this component and one variable through the download and upload
 * events. A download writes the component's number into the variable, an upload copies the
 * variable's number back, and both log the result.
 */
#include "scripting/VariableLinkingExample.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "scripting/GVar.h"

REGISTER_TYPE(Vel::VariableLinkingExample)

namespace Vel
{

void VariableLinkingExample::OnEnabled()
{
    Listen(EventManager::OnDownloadVariable, &VariableLinkingExample::OnDownload);
    Listen(EventManager::OnUploadVariable, &VariableLinkingExample::OnUpload);
}

void VariableLinkingExample::OnDownload(GVar* variable, Variables* /*variables*/)
{
    // The match is by ID alone; the Variables argument plays no part.
    if (variable->id != variableIDToSyncWith) return;

    variable->SetIntegerValue(myCustomInteger);
    engine::LogInfo("DOWNLOADED : " + std::to_string(myCustomInteger));
}

void VariableLinkingExample::OnUpload(GVar* variable, Variables* /*variables*/)
{
    if (variable->id != variableIDToSyncWith) return;

    myCustomInteger = variable->IntegerValue();
    engine::LogInfo("UPLOADED : " + std::to_string(myCustomInteger));
}

} // namespace Vel
