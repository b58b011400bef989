/*
 * Puts every component type that can be created, except the KickStarter, into small generated
 * scenes and plays them, to show that none needs a particular neighbour. Each type runs alone
 * without the framework, then alone beside it, and at last all run together while one manager
 * reference at a time is empty. PlayScene is the shared course of each round, and the trace names
 * the type or manager at fault.
 */
#include "engine/core/Log.h"
#include "engine/reflect/Type.h"
#include "engine/scene/SceneObject.h"
#include "tests/support/FrameworkTest.h"

/// Whatever a maker puts into a scene, and whatever is missing there: the game goes on.
class EveryComponentTest : public FrameworkTest
{
protected:
    engine::LogCapture log;

    static std::vector<std::string> AllTypes()
    {
        std::vector<std::string> names;
        for (const engine::Type* type : engine::Type::AllOf(engine::Component::StaticType()))
        {
            // There is one engine object, and the fixture has it.
            const bool isEngineObjects = type->GetName() == "Vel.KickStarter";
            if (type->CanCreate() && !isEngineObjects) names.push_back(type->GetName());
        }
        return names;
    }

    static std::string ObjectWith(const std::string& type)
    {
        return R"({"name": ")" + type + R"(", "components": [{"type": ")" + type + R"("}]})";
    }

    /// Plays the scene "Second", hides and shows all that is in it, destroys it, and leaves.
    void PlayScene()
    {
        // A failed ASSERT leaves only PlayScene, so the caller's loop still goes on to the next
        // type.
        ASSERT_TRUE(engine::scenes.Load("Second"));
        Run(0.1);
        // Held as references, since objects may be destroyed while the frames below run. An object
        // is listed once for each of its components.
        std::vector<engine::Ref<engine::SceneObject>> objects;
        for (engine::Component* component : engine::scenes.FindAllIn<engine::Component>(*engine::scenes.GetActive()))
            objects.emplace_back(&component->Owner());
        for (const bool isActive : {false, true})
        {
            for (engine::SceneObject* object : objects)
            {
                if (object) object->SetActive(isActive);
            }
            Run(0.05);
        }
        for (engine::SceneObject* object : objects)
            engine::Destroy(object);
        Run(0.05);
        ASSERT_TRUE(engine::scenes.Load("Empty"));
        RunFrame();
    }
};

TEST_F(EveryComponentTest, RunsAloneInASceneWithoutTheFramework)
{
    for (const std::string& type : AllTypes())
    {
        SCOPED_TRACE(type);
        // Written without WriteScene, so that the scene holds this one object and nothing else.
        WriteFile("scenes/Second.json", R"({"objects": [)" + ObjectWith(type) + "]}");
        Start();
        PlayScene();
    }
}

TEST_F(EveryComponentTest, RunsAloneBesideTheFramework)
{
    for (const std::string& type : AllTypes())
    {
        SCOPED_TRACE(type);
        WriteScene("Second", ObjectWith(type));
        PlayScene();
    }
}

TEST_F(EveryComponentTest, RunsAmongAllOthersWithoutAManager)
{
    std::string crowd;
    for (const std::string& type : AllTypes())
        crowd += (crowd.empty() ? "" : ", ") + ObjectWith(type);
    WriteScene("Second", crowd);

    const engine::Type& references = Vel::References::StaticType();
    for (const engine::Field& manager : references.GetFields())
    {
        // Only reference fields may be treated as a RefBase and emptied below.
        if (manager.type->kind != engine::Kind::Reference) continue;

        SCOPED_TRACE(manager.name);
        // Starts and opens the project anew for each field, so that the managers emptied in
        // earlier rounds are there again.
        Start();
        OpenProject();
        *static_cast<engine::RefBase*>(manager.In(Vel::Resource::References())) = {};
        // KickStarter keeps the managers it has looked up, and would go on using the one just
        // taken away.
        Vel::KickStarter::ClearManagerCache();
        PlayScene();
    }
}
