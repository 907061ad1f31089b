// The components that get one stage of the frame, sorted by execution order. The list changes only just before the
// stage; during it only a flag is tested, so anything may destroy, copy or re-parent anything.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

void SortByExecutionOrder(std::vector<Component*>& components);

class StageList {
public:
    StageList(uint8_t bit, void (Component::*callback)(), const char* name)
        : m_Bit(bit), m_Callback(callback), m_Name(name) {}

    void Enlist(Component& component);
    void Run();
    // Must run before the memory of components is freed.
    void DropUnwanted();

private:
    bool Wants(const Component& component) const {
        return component.m_WasToldEnabled && !(component.m_UnusedStages & m_Bit);
    }
    void Admit();

    uint8_t m_Bit;
    void (Component::*m_Callback)();
    const char* m_Name;
    std::vector<Component*> m_Members;
    std::vector<Component*> m_Newcomers;
    bool m_HasUnwanted = false;
};

} // namespace engine
