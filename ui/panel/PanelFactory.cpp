/*
 * Keeps all panel factories in one linked list: each constructor puts its object at the head, and
 * Find walks from there, answering null when no class name matches.
 */
#include "ui/panel/PanelFactory.h"

PanelFactoryBase::PanelFactoryBase(std::string_view panelClass, const std::type_info& arguments,
                                   UIBasePanel* (*make)(platform::Object&),
                                   Routine (*lateInit)(UIBasePanel&, const void*))
    : panelClass(panelClass), arguments(arguments), make(make), lateInit(lateInit), next(all) {
    all = this;
}

const PanelFactoryBase* PanelFactoryBase::Find(std::string_view panelClass) {
    const PanelFactoryBase* found = all;
    while (found && found->panelClass != panelClass) found = found->next;
    return found;
}
