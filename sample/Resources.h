#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace qm::sample {

/// The web side of the sample server: the resource tree, the geo look-up, the forms that clients post to the customer
/// service, and a statistics service that discards everything. Runs on its own threads.
class Resources {
public:
    /// Clients get `serverList`, which names the ports of this run, in place of the server list in the tree.
    Resources(const std::filesystem::path& tree, std::string serverList);
    ~Resources();
    std::string address() const; // uses a host name: clients would read the digits of an IP address as a version
    /// Version of the tree's list of file versions. Clients use a cached copy of the list until its version changes.
    const std::string& version() const { return version_; }

    /// Key with which clients sign the forms that they post; new in each run.
    const std::string& serviceKey() const { return serviceKey_; }
    /// Returns the posted forms that have arrived since the last call.
    std::vector<std::map<std::string, std::string>> takeForms();

private:
    struct Server;
    std::unique_ptr<Server> server_;
    std::string version_, serviceKey_;
};

} // namespace qm::sample
