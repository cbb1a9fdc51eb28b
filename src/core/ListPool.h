// Lists for short use, which keep their memory from one use to the next. They come empty.
#pragma once

#include "core/ObjectPool.h"
#include "engine/basics/List.h"

template <class T>
class ListPool {
public:
    static Shared<List<T>> Get() { return pool.Get(); }
    static void Release(const Shared<List<T>>& list) { pool.Release(list); }

private:
    inline static ObjectPool<List<T>> pool{{}, [](List<T>& list) { list.clear(); }};
};
