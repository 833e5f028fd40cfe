#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/base/ref.h"

namespace Velmora {

// Texts by file name or key, packed or plain.
using DatabaseTexts = OrderedMap<std::string, std::string>;

// Where newer copies of the database come from. The maps are filled when a callback says true.
class IDatabaseService {
public:
    using Callback = std::function<void(bool success)>;
    virtual ~IDatabaseService() = default;

    virtual const DatabaseTexts& DatabaseVersionMap() const = 0;
    virtual const DatabaseTexts& DatabaseMap() const = 0;
    virtual void GetDatabaseVersion(Callback callback) = 0;
    virtual void GetDatabaseFiles(const std::vector<std::string>& dbFilenames, Callback callback) = 0;
};

// The backend's title data.
class BackendDatabaseService : public IDatabaseService, public Tracked {
public:
    BackendDatabaseService();  // with the keys that the loader reads
    explicit BackendDatabaseService(std::vector<std::string> versionKeys)
        : versionKeyList(std::move(versionKeys)) {}

    const DatabaseTexts& DatabaseVersionMap() const override { return databaseVersionMap; }
    const DatabaseTexts& DatabaseMap() const override { return databaseMap; }
    void GetDatabaseVersion(Callback callback) override;
    void GetDatabaseFiles(const std::vector<std::string>& dbFilenames, Callback callback) override;

private:
    void Ask(const std::vector<std::string>& keys, DatabaseTexts BackendDatabaseService::* map,
             Callback callback);

    std::vector<std::string> versionKeyList;
    DatabaseTexts databaseVersionMap;
    DatabaseTexts databaseMap;
};

}  // namespace Velmora
