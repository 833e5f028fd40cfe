#pragma once

#include "devtools/test_scene/game_resource_loader.h"

namespace Velmora {

// Fills a square with random buildings, to measure what drawing them costs: ./play --scene CityLayout
class CityLayoutConstructor : public GameResourceLoader {
public:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;
    static void Describe(Description& constructor);

private:
    struct BuildingData {
        int width, height;  // in tiles
        std::shared_ptr<SceneObjectResourceReference> reference;
    };

    void RebuildBuildingData();
    void LayOutCity();
    void Spawn(const BuildingData& building, const Vector2& corner);

    int totalTiles = 1000;
    bool breakMaterialInstancing = false;  // no two buildings share a material
    std::vector<BuildingData> buildings;
    std::vector<Ref<SceneObject>> createdSceneObjects;
};

// For the scene's camera.
class LookAtTarget : public Component {
public:
    void OnUpdate() override { GetTransform().LookAt(target->GetTransform().Position()); }
    static void Describe(Description& looker) { looker.Add<&LookAtTarget::target>(); }

private:
    Ref<SceneObject> target;
};

class OrbitAroundTarget : public Component {
public:
    void OnUpdate() override;
    static void Describe(Description& orbit);

private:
    Ref<SceneObject> target;
    float orbitSpeed = 1;  // degrees a second
};

}  // namespace Velmora
