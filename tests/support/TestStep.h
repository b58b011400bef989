#pragma once
#include "scripting/ActionCheck.h"
#include <functional>

/// A step that writes down what it does, and does what the test wants.
class TestStep : public Vel::Action
{
    REFLECT(TestStep, Vel::Action, name, wait, runs, isParallel)

public:
    inline static std::vector<std::string> log;

    std::string name;
    float wait = 0; ///< what it returns while it runs on
    int runs = 1;   ///< how often it wants to be called
    bool isParallel = false;
    std::function<void()> onRun;

    TestStep() = default;
    explicit TestStep(std::string name, float wait = 0) : name(std::move(name)), wait(wait), runs(wait == 0 ? 1 : 2) {}

    bool RunAllOutputs() const override { return isParallel; }
    float Run() override
    {
        if (!isRunning) calls = 0;
        isRunning = ++calls < runs;
        if (calls == 1) log.push_back(name);
        if (const auto act = onRun) act();
        return isRunning ? wait : 0;
    }
    void Skip() override { log.push_back("skip " + name); }
    float SkippedTime() const override { return wait * static_cast<float>(runs - 1); }

private:
    int calls = 0;
};

/// A test whose answer the test can change.
class TestCheck : public Vel::ActionCheck
{
    REFLECT(TestCheck, Vel::ActionCheck, answer)

public:
    bool answer = false;

    bool CheckCondition() override { return answer; }
};
