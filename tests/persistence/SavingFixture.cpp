/*
 * Sets up a small game whose saves can be followed: a recorder that stores one number, scenes that
 * contain it, and a listener that notes the save system's events. The constructor writes the scene
 * files, then StartAnew builds the game in memory, which tests may repeat to imitate a new start
 * of the program. The listener writes into the fixture's events, so it depends on that vector
 * staying alive.
 */
#include "tests/persistence/SavingFixture.h"
#include "engine/reflect/Register.h"
#include "kernel/StateHandler.h"
#include "persistence/Serializer.h"

REGISTER_TYPE(NumberRecorder)

namespace
{

struct NumberData : Vel::RememberData
{
    REFLECT_RECORD(NumberData, Vel::RememberData, number)

    int number = 0;
};

} // namespace

REGISTER_TYPE(NumberData)

std::string NumberRecorder::SaveData()
{
    NumberData data;
    data.objectID = constantID;
    data.number = number;
    return Vel::Serializer::SaveScriptData(data);
}

// The text is taken by value, because a coroutine may go on after the caller's string is gone.
engine::Routine NumberRecorder::LoadDataCo(std::string text)
{
    const auto data = Vel::Serializer::LoadScriptData<NumberData>(text);
    // Unreadable data leave the number as it was.
    if (!data) co_return;

    // With 0 frames nothing is awaited; with 3, the number keeps its old value until three frames
    // have passed.
    for (int frame = 0; frame < framesToRestore; ++frame)
        co_await engine::NextFrame();
    number = data->number;
}

class SavingFixture::Listener : public engine::Object
{
public:
    explicit Listener(std::vector<std::string>& log) : log(log)
    {
        using Vel::EventManager;
        EventManager::OnBeforeSaving.Add(this, &Listener::OnBeforeSaving);
        EventManager::OnFinishSaving.Add(this, &Listener::OnFinishSaving);
        EventManager::OnFailSaving.Add(this, &Listener::OnFailSaving);
        EventManager::OnBeforeLoading.Add(this, &Listener::OnBeforeLoading);
        EventManager::OnFinishLoading.Add(this, &Listener::OnFinishLoading);
        EventManager::OnFailLoading.Add(this, &Listener::OnFailLoading);
    }

    const engine::Type& GetType() const override { return Vel::SaveSystem::StaticType(); }

private:
    std::vector<std::string>& log;

    // Gives entries such as "save 1" or "not loaded 2".
    void Add(const std::string& event, int saveID) { log.push_back(event + " " + std::to_string(saveID)); }
    void OnBeforeSaving(int saveID) { Add("save", saveID); }
    void OnFinishSaving(Vel::SaveFile* saveFile) { Add("saved", saveFile->saveID); }
    void OnFailSaving(int saveID) { Add("not saved", saveID); }
    void OnBeforeLoading(Vel::SaveFile* saveFile) { Add("load", saveFile->saveID); }
    void OnFinishLoading(int saveID) { Add("loaded", saveID); }
    void OnFailLoading(int saveID) { Add("not loaded", saveID); }
};

SavingFixture::SavingFixture()
{
    const std::string recorder =
        R"({"name": "Box", "components": [{"type": "NumberRecorder", "constantID": 7, "number": 1}]})";
    // Both scenes have the same box with the same constant ID. Its number 1 differs from the
    // field's default of 0.
    for (const char* scene : {"Empty", "Second"})
        WriteScene(scene, recorder);
    StartAnew();
}

SavingFixture::~SavingFixture() = default;

void SavingFixture::StartAnew()
{
    Start();
    OpenProject();
    settings->saveFileName = "Game";
    settings->maxSaves = 50;
    settings->saveTimeDisplay = Vel::SaveTimeDisplay::None;

    auto variable = std::make_shared<Vel::GVar>();
    // GameNumber() and SetGameNumber() use this ID.
    variable->id = 1;
    variable->type = Vel::VariableType::Integer;
    Vel::KickStarter::variablesManager()->vars = {variable};
    Vel::KickStarter::stateHandler()->Initialise();
    listener = std::make_unique<Listener>(events);
    // The vector outlives a restart, so the entries of the run before are dropped here.
    events.clear();
}
