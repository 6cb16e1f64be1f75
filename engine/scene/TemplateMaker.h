#pragma once
// Makes the nodes of a template, all at once or some at a time. Until Finish they are outside every tree.
#include <memory>
#include <vector>

#include "engine/scene/Template.h"

class TemplateMaker {
public:
    TemplateMaker(const Template& source, Node* parent);
    ~TemplateMaker();  // what was not finished goes
    // Answers whether all nodes stand.
    bool MakeSome(int count);
    float GetProgress() const;
    // Resolves references, binds, puts the tree in its place and runs its first hooks.
    Node* Finish();
    // The same for a scene: the children of its <Scene> become roots.
    void FinishScene();

private:
    friend class TemplateElement;
    struct Reference {
        Ref<Component> component;
        int part, setting, plan;
    };
    void MakePart(int index);
    void ResolveAll(Node& top);
    void Resolve(const Reference& reference, Node& top);

    std::shared_ptr<Template::Content> content;
    Node* parent;
    Node* root = nullptr;
    int done = 0;
    std::vector<Node*> nodes;  // by part; of a component the node it is on
    std::vector<Reference> references;
};
