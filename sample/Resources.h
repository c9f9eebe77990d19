#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace qm::sample {

/// The web side of the sample server: the resource tree, the geo look-up, the forms of the customer service, and the
/// statistics service, which forgets what it is told. Works on threads of its own.
class Resources {
public:
    /// `serverList` takes the place of that file in the tree, since it names the ports of this run.
    Resources(const std::filesystem::path& tree, std::string serverList);
    ~Resources();
    std::string address() const; // of the host; never a number, which the client would read as a version
    /// Of the list that names all other versions: clients keep what they have fetched until this one changes.
    const std::string& version() const { return version_; }

    /// By which clients sign their forms; another one each run.
    const std::string& serviceKey() const { return serviceKey_; }
    /// Those that have come since the last call.
    std::vector<std::map<std::string, std::string>> takeForms();

private:
    struct Server;
    std::unique_ptr<Server> server_;
    std::string version_, serviceKey_;
};

} // namespace qm::sample
