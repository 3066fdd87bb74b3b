/*
 * Gives library templates a second set of names; the singleton holder keeps no object itself but
 * passes both its calls on to Singleton.
 */
#pragma once
#include "libs/common/QVMultipleKeyDictionary.h"
#include "libs/common/Singletons.h"

// The libraries' names for what there is.
template <class K1, class K2, class V>
using HalcyMultipleKeyDictionary = QVMultipleKeyDictionary<K1, K2, V>;
template <class T>
using HalcyMonoSingleton = QVMonoSingleton<T>;
template <class T>
struct HalcyTableSingleton {
    static T* Instance() { return Singleton<T>::instance(); }
    static T* GetInstance() { return Instance(); }
};
