/*
 * Notes engine callbacks in one string that all probes share, so a test can check their order
 * across objects. The fixture registers the component, makes probes, and clears the notes of their
 * creation and first frame with Settle.
 */
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/SceneObject.h"
#include "support/engine/EngineTest.h"

namespace Testing {

/// Writes down its callbacks as "name.callback".
class Probe : public Engine::Component {
public:
    static void Describe(Engine::Fields<Probe>& fields)
    {
        fields.Add("other", &Probe::other);
        fields.Add("amount", &Probe::amount);
        fields.Method("Note", &Probe::Note);
    }

    /// What was written down since the last call, separated by spaces.
    static std::string TakeNotes() { return std::exchange(Notes(), ""); }

    void Note(const std::string& what)
    {
        // The name is cut at its first bracket, so "Door(Clone)" that is enabled after "A.create"
        // gives "A.create Door.enable". Without a bracket, find returns npos and the whole name
        // stays.
        Notes() += (Notes().empty() ? "" : " ") + Owner().Name().substr(0, Owner().Name().find('(')) + "." + what;
        // Comes after the note is written, so whatever react sets off is noted behind its cause.
        if (react) {
            react(what);
        }
    }

    Engine::Handle<Probe> other;
    float amount = 0;
    // Off by default, as the two update callbacks would otherwise fill the notes in every frame.
    bool notesUpdates = false;
    std::function<void(const std::string&)> react;

private:
    static std::string& Notes()
    {
        static std::string notes;
        return notes;
    }

    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnFirstRun() override { Note("first"); }
    void OnUpdate() override { NoteUpdate("update"); }
    void OnLateUpdate() override { NoteUpdate("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
    void OnApplicationQuit() override { Note("quit"); }

    void NoteUpdate(const std::string& what)
    {
        if (notesUpdates) {
            Note(what);
        }
    }
};

/// A test of the engine that watches it through probes.
class ProbeTest : public EngineTest {
protected:
    ProbeTest() { Engine::TypeRegistry::Instance().Add<Probe>(); }

    static Engine::Handle<Probe> MakeProbe(std::string name, Engine::Handle<Engine::SceneObject> parent = {})
    {
        return Engine::CreateObject(std::move(name), parent)->Add<Probe>();
    }

    /// Lets new probes have their first run, and forgets what they noted.
    static void Settle()
    {
        Step();
        Probe::TakeNotes();
    }

    // Runs before the destructor of EngineTest shuts the world down. By then the locals of the
    // test body are gone, and a react that captured them must not be called again. Inactive probes
    // are included for the same reason.
    void TearDown() override
    {
        for (const auto& probe : Engine::Stage().FindAllInChildren<Probe>(Engine::Inactive::Include)) {
            probe->react = nullptr;
        }
    }
};

} // namespace Testing
