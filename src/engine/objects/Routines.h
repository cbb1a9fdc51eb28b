// The engine's side of the routines: App resumes those whose wait has ended, in the order in which they were started.
#pragma once

class Component;

class Routines {
public:
    static void AfterFixedStep();
    static void AfterFrame();  // those that wait for a frame or for seconds; delayed calls too
    static void AtFrameEnd();
    static void StopAllOf(Component& component);  // its object was hidden
    static void ForgetCallsOf(Component& component);
    static void Forget(Component& component) { StopAllOf(component), ForgetCallsOf(component); }
    static void Clear();
};
