#pragma once
// Nodes that are hidden and kept instead of destroyed. Who takes one holds it by a Ref to its lease, which reads as
// empty once the node was returned, also when somebody else has it since.
#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/Node.h"

class Lease : public Object {
public:
    // The node; empty when somebody destroyed it.
    const Ref<Node>& GetNode() const { return node; }

private:
    template <class T>
    friend class NodePool;
    Ref<Node> node;
    int place = -1;  // among those in use
};

// Of one kind of node. T derives from Lease and adds what a taker needs to know. It must outlive no call of its own:
// a node may be returned from inside its own callback, but the pool not be destroyed there.
template <class T = Lease>
class NodePool {
public:
    // Free nodes lie hidden below `shelf`. `make` answers a new hidden node there, or null.
    NodePool(Node& shelf, std::function<Node*()> make) : shelf(shelf), make(std::move(make)) {}
    ~NodePool() { Clear(); }

    // The node that was free for the longest time, or a new one; still hidden. Null when none can be made.
    T* Take() {
        while (!free.empty()) {
            std::unique_ptr<T> lease = std::move(free.front());
            free.pop_front();
            if (lease->node) return Use(std::move(lease));
            --count;
        }
        std::unique_ptr<T> lease = MakeLease();
        return lease ? Use(std::move(lease)) : nullptr;
    }
    // Hides the node and ends its routines and timed calls. False when it is not in use here.
    bool Return(T& lease) {
        if (!Owns(lease)) return false;
        lease.Renew();  // from here on it counts as returned, whatever the hooks below do
        std::unique_ptr<T> back = std::move(used[std::size_t(lease.place)]);
        if (lease.place != int(used.size()) - 1) {
            used[std::size_t(lease.place)] = std::move(used.back());
            used[std::size_t(lease.place)]->place = lease.place;
        }
        used.pop_back();
        lease.place = -1;
        if (lease.node) lease.node->Show(false);
        if (lease.node) lease.node->CancelTimers();
        if (lease.node && shelf) lease.node->SetParent(shelf.Get(), false);
        free.push_back(std::move(back));
        return true;
    }
    bool Owns(const T& lease) const {
        return lease.place >= 0 && lease.place < int(used.size()) && used[std::size_t(lease.place)].get() == &lease;
    }
    // Makes free ones in advance.
    void Fill(int number) {
        for (int i = 0; i < number; ++i)
            if (std::unique_ptr<T> lease = MakeLease()) free.push_back(std::move(lease));
    }
    // Destroys all nodes, those in use too.
    void Clear() {
        std::vector<std::unique_ptr<T>> leases = std::move(used);
        for (std::unique_ptr<T>& lease : free) leases.push_back(std::move(lease));
        used.clear();
        free.clear();
        count = 0;
        for (std::unique_ptr<T>& lease : leases)
            if (lease->node) lease->node->Destroy();
    }
    int GetUsedCount() const { return int(used.size()); }
    int GetFreeCount() const { return int(free.size()); }
    int GetCount() const { return count; }  // made and not gone

private:
    T* Use(std::unique_ptr<T> lease) {
        lease->place = int(used.size());
        used.push_back(std::move(lease));
        return used.back().get();
    }
    std::unique_ptr<T> MakeLease() {
        Node* node = shelf ? make() : nullptr;
        if (!node) return nullptr;
        auto lease = std::make_unique<T>();
        lease->node = node;
        ++count;
        return lease;
    }

    Ref<Node> shelf;
    std::function<Node*()> make;
    std::vector<std::unique_ptr<T>> used;
    std::deque<std::unique_ptr<T>> free;
    int count = 0;
};
