/*
 * Drives the loading as a chain of events: a list of file versions comes first, then the stages in
 * the order of StageId. For each stage begin creates a loader, lets the stage's add function fill
 * it and starts it; onComplete calls the read function and begins the next stage, while onError
 * repeats the stage from the backup root or gives up. The members stage_, backup_ and loader_
 * always describe the current step, so they change together. What the logic worker needs gathers
 * in XMLsToLogic_ over several stages and is handed over once, at the end of readConfigs.
 */
#include "mvc/models/load/LoadCommand.h"

#include "config/LanManager.h"
#include "config/ResourceUrl.h"
#include "config/ServerConfig.h"
#include "config/TokenConfig.h"
#include "config/VersionConfig.h"
#include "constants/AssetsConstants.h"
#include "constants/LoadConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "loading/BulkProgressEvent.h"
#include "loading/FileCacherManager.h"
#include "loading/loadingtypes/LoadingItem.h"
#include "loading/LoadManager.h"
#include "loading/RenderSide.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/load/ConfigFiles.h"
#include "mvc/models/Notices.h"
#include "platform/data/ObjectCodec.h"
#include "platform/loop/Clock.h"
#include "platform/services/UrlRequest.h"
#include "uikit/SoundManager.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

// --- Stages ------------------------------------------------------------------------------------------------------

struct LoadCommand::Stage {
    // The name under which LoadManager keeps the loader. The same name is used to remove it when
    // the stage ends or is repeated.
    std::string_view loader;
    void (LoadCommand::*add)();
    void (LoadCommand::*read)();
    int32_t from, share; // progress at the stage's start, and the stage's share of the whole, in percent
    // Whether `progressStuckTimer_` is stopped when the stage ends, and when it fails. The timer makes a stage fail if
    // there is no progress for long.
    bool endStopsWatch, failureStopsWatch;
    // Counted when the stage falls back to the backup root. Three of the stages share
    // LOAD_CONFIG_FROM_BACKUP, so the statistics don't tell them apart.
    Code::Id failure;
};

// The id is used directly as the index, so the rows must stand in the order of the enum.
// STAGE_COUNT is not a valid argument.
const LoadCommand::Stage& LoadCommand::rules(StageId id) {
    using C = LoadCommand;
    // The shares leave 3 percent open: the UI stage starts at 40 and has 57, so loading by itself
    // ends at 97.
    static constexpr Stage stages[] = {
        {LoadConstants::VERSION_LOADER, &C::addVersions, &C::readVersions, 0, 10, false, false,
         Code::LOAD_VERSION_FROM_BACKUP},
        {"configXmlLoader", &C::addTableList, &C::readTableList, 0, 0, false, false, Code::LOAD_CONFIG_FROM_BACKUP},
        {"configLoader", &C::addTables, &C::readTables, 0, 0, true, false, Code::LOAD_CONFIG_FROM_BACKUP},
        {LoadConstants::RES_XML_LOADER, &C::addConfigs, &C::readConfigs, 10, 30, true, true,
         Code::LOAD_CONFIG_FROM_BACKUP},
        {LoadConstants::UI, &C::addBundles, &C::readBundles, 40, 57, true, true, Code::LOAD_UI_FROM_BACKUP},
    };
    return stages[id];
}

namespace {

// The key joins the server id and a time, which is the hour or the day depending on the caller.
void count(Code::Id event, const std::string& time) {
    RuntimeDataCollector::count(event, PreLoader::s().InnerSID + "." + time);
}

} // namespace

// The timer isn't started here but by the first progress event. It is attached with bind and not
// with hold, since the command owns the timer and a timer that kept the command alive would form a
// cycle.
LoadCommand::LoadCommand() {
    constexpr double patience = 1'000'000;
    progressStuckTimer_ = make<Timer>(patience, 1);
    progressStuckTimer_->addEventListener(Timer::TIMER, bind(this, &LoadCommand::onError));
}
// Defined here because the header only forward-declares BulkLoader, the type behind loader_.
LoadCommand::~LoadCommand() = default;

void LoadCommand::execute(const Notification&) {
    sendNotification(Names::CREATE_AND_SHOW_PROGRESS_VIEW, 1);
    loadVersionList();
}

// The stage and the root are set first because the add functions read backup_ to choose their
// addresses. As backup defaults to false, each new stage tries the main root again, even if the
// one before had to use the backup.
void LoadCommand::begin(StageId id, bool backup) {
    stage_ = id;
    backup_ = backup;
    loader_ = LoadManager::createLoader(std::string(rules(id).loader));
    (this->*rules(id).add)();
    // Only these handlers keep the command alive.
    FileCacherManager::instance().startLoader(loader_, hold(this, &LoadCommand::onProgress),
                                              hold(this, &LoadCommand::onComplete), hold(this, &LoadCommand::onError));
}

// Works on the current loader_, so it has to run before begin replaces it. Otherwise a late event
// of the old loader would be taken for one of the new stage.
void LoadCommand::detach() {
    loader_->removeEventListener(BulkLoader::PROGRESS, bind(this, &LoadCommand::onProgress));
    loader_->removeEventListener(BulkLoader::COMPLETE, bind(this, &LoadCommand::onComplete));
    loader_->removeEventListener(BulkLoader::ERROR, bind(this, &LoadCommand::onError));
}

// Restarting the timer on each event means that it measures the time since the last progress, not
// the length of the stage.
void LoadCommand::onProgress(BulkProgressEvent& event) {
    progressStuckTimer_->reset();
    progressStuckTimer_->start();
    const Stage& stage = rules(stage_);
    // With weightPercent at 0.5 the CONFIG stage shows 10 + 0.5 * 30 = 25.
    sendNotification(Names::SHOW_PROGRESS_VIEW, stage.from + toInt32(event.weightPercent() * stage.share));
}

void LoadCommand::onComplete() {
    detach();
    // VERSION and TABLE_LIST leave the timer running, so it goes on watching the stage that
    // follows until that one reports progress.
    if (rules(stage_).endStopsWatch) progressStuckTimer_->stop();
    // The last stage returns here: the game goes on using the stage's loader, and an error in `readBundles` doesn't
    // start a download from the backup.
    if (stage_ == UI) return readBundles();
    StageId ended = stage_;
    // A file that arrived but can't be read counts like a failed download: the stage is repeated
    // from the backup root, or the start ends if it came from there already.
    try {
        (this->*rules(stage_).read)();
    } catch (const Error& fault) {
        debugLine(fault.what());
        return onError();
    }
    // The loader is removed only now because the read functions fetch their files from it.
    LoadManager::removeLoader(std::string(rules(ended).loader));
    // UI has returned above, so ended is at most CONFIG and the next id is a valid stage.
    begin(static_cast<StageId>(ended + 1));
}

// Reached from three sides: an error of the loader, a failed read in onComplete, and the timer
// when progress stops. The first failure of a stage leads to the backup root, the second one to
// giveUp.
void LoadCommand::onError() {
    if (backup_) return giveUp();
    const Stage& stage = rules(stage_);
    detach();
    LoadManager::removeLoader(std::string(stage.loader));
    if (stage.failureStopsWatch) progressStuckTimer_->stop();
    count(stage.failure, QMGameEngine::getHour());
    begin(stage_, true);
}

// Also called by onNoVersionList. That is possible because loader_ still holds the removed loader,
// so detach has an object to work on.
void LoadCommand::giveUp() {
    detach();
    progressStuckTimer_->stop();
    debugLine("nothing more can be loaded: the start ends here");
    tellNetworkLost();
}

// --- Files -------------------------------------------------------------------------------------------------------

/// Adds a file to the loader. Those of the backup root bypass the cache, because they have no version.
void LoadCommand::addConfig(std::string_view id, const std::string& address, int32_t weight, bool versioned) {
    Value options = Value::record({{"id", id}, {"maxTries", LoadConstants::CDN_MAX_TRIES}, {"weight", weight}});
    // In this branch versioned has no effect; the address is used as given.
    if (backup_) {
        loader_->add(address, options);
        return;
    }
    options.set("type", "config");
    FileCacherManager::instance().addTaskToLoader(loader_, versioned ? convertConfigFile(address) : address, options);
}

// Builds the key for vvDict_ from the part after the config folder, without the extension and with
// the first slash as an underscore. If res_version is 7 and the list gives team_duty the version
// 12, then root/config.7/team/duty.xml becomes root/config.7/team/duty.12.xml. Without that folder
// in the address the whole address serves as the key.
std::string LoadCommand::convertConfigFile(const std::string& file) const {
    std::string folder = "config." + ServerConfig::s().res_version + "/";
    size_t at = file.find(folder);
    std::string key = file.substr(at == std::string::npos ? 0 : at + folder.size());
    size_t point = file.rfind('.');
    // Without a point there is no place to insert a version, so the address stays unchanged.
    if (point == std::string::npos) return file;
    // The minimum keeps the unsigned subtraction from wrapping around when the last point lies
    // before the start of the key.
    key.resize(key.size() - std::min(key.size(), file.size() - point));
    if (size_t slash = key.find('/'); slash != std::string::npos) key[slash] = '_'; // only the first one
    auto version = vvDict_.find(key);
    // A file that the list doesn't name still gets an address, with the word undefined in place of
    // the version.
    return file.substr(0, point) + "." + (version == vvDict_.end() ? "undefined" : version->second) +
           file.substr(point);
}

template <class Read>
auto LoadCommand::whole(std::string_view id, Read read) {
    try {
        return read(std::string(id));
    } catch (const Error& fault) {
        // The cache is told the address that was really loaded, including the version, so that a
        // later attempt doesn't get the same damaged bytes. The item is null if the loader has no
        // file of this id.
        if (Ref<LoadingItem> item = loader_->get(id)) FileCacherManager::instance().forget(item->url->url);
        // The id is put in front so that the message logged by the caller names the file.
        throw FormatError(std::string(id) + ": " + fault.what());
    }
}

Xml LoadCommand::document(std::string_view id) {
    return whole(id, [this](const std::string& key) { return LoadManager::getXML(loader_, key); });
}

// --- The versions of the configuration files ---------------------------------------------------------------------

void LoadCommand::loadVersionList() {
    loader_ = LoadManager::createLoader(std::string(LoadConstants::VV_LOADER));
    // The last argument is false because this very list fills vvDict_; until then no file version
    // is known.
    addConfig(AssetsConstants::VV_XML, ResourceUrl::version_version_xml(QMGameEngine::s().configVersion), 2, false);
    // There is no progress handler, so the timer doesn't watch this step.
    FileCacherManager::instance().startLoader(loader_, {}, hold(this, &LoadCommand::onVersionList),
                                              hold(this, &LoadCommand::onNoVersionList));
}

/// Tries once more: the cached file may have been damaged, or the server away for a moment.
void LoadCommand::onNoVersionList() {
    loader_->removeEventListener(BulkLoader::COMPLETE, bind(this, &LoadCommand::onVersionList));
    loader_->removeEventListener(BulkLoader::ERROR, bind(this, &LoadCommand::onNoVersionList));
    LoadManager::removeLoader(std::string(LoadConstants::VV_LOADER));
    // The first failure finds false, sets the flag and loads again; the second finds true and
    // gives up. The backup root isn't tried for this list.
    if (!std::exchange(triedAgain_, true)) loadVersionList();
    else giveUp();
}

void LoadCommand::onVersionList() {
    std::vector<Xml> entries;
    try {
        // Parsed before the handlers are removed, because onNoVersionList removes them itself on
        // failure. By then document has made the cache forget the file, so the second try loads it
        // anew.
        entries = document(AssetsConstants::VV_XML).children();
    } catch (const Error& fault) {
        debugLine(fault.what());
        return onNoVersionList();
    }
    loader_->removeEventListener(BulkLoader::COMPLETE, bind(this, &LoadCommand::onVersionList));
    loader_->removeEventListener(BulkLoader::ERROR, bind(this, &LoadCommand::onNoVersionList));
    LoadManager::removeLoader(std::string(LoadConstants::VV_LOADER));
    // The keys have the form that convertConfigFile builds. If a key occurs twice, the later entry
    // wins.
    for (const Xml& entry : entries) vvDict_[entry.attr("key")] = entry.attr("value");
    begin(VERSION);
    // The load time that readBundles reports counts from here, so it leaves out the version list.
    startTime_ = Clock::runtimeMs();
    count(Code::START_RES_LOADING, QMGameEngine::getDay());
}

// --- The versions of all else ------------------------------------------------------------------------------------

void LoadCommand::addVersions() {
    addConfig(AssetsConstants::V_XML, backup_ ? ResourceUrl::version_xml_backup() : ResourceUrl::version_xml(), 2);
}

void LoadCommand::readVersions() {
    Xml list = document(AssetsConstants::V_XML);
    VersionConfig::fill(list);
    XMLsToLogic_.set("versionConfig", list.toValue());
}

// --- Tables of rows ----------------------------------------------------------------------------------------------

void LoadCommand::addTableList() {
    addConfig("configxml", backup_ ? ResourceUrl::configs_xml_backup() : ResourceUrl::configs_xml(), 2);
}
// Kept in a member because the loader of this stage is gone by the time addTables needs the list.
void LoadCommand::readTableList() { configXML_ = document("configxml"); }

void LoadCommand::addTables() {
    for (const Xml& group : configXML_.children("data"))
        for (const Xml& file : group.children("resource"))
            addConfig(file.attr("id"),
                      backup_ ? ResourceUrl::getConfigUrl_backup(file.attr("url"))
                              : ResourceUrl::getConfigUrl(file.attr("url")),
                      2);
}

// Works in two passes so that a damaged file is found before any table is initialized. The first
// pass decodes each file on trial and discards the result; the second does the real reading.
void LoadCommand::readTables() {
    std::vector<std::pair<const RowTable*, Ref<ByteArray>>> files;
    for (const RowTable& table : RowTable::all()) {
        Ref<ByteArray> rows = loader_->getBinary(table.id);
        if (!rows) {
            debugLine("no file for the table " + std::string(table.id));
            continue;
        }
        whole(table.id, [&rows](const std::string&) {
            rows->setPosition(0);
            return decodeObject(*rows);
        });
        files.emplace_back(&table, rows);
    }
    for (auto& [table, rows] : files) {
        // The trial decoding has moved the position, and init moves it again. Both rewinds are
        // needed, the second one because the same bytes may go to the logic worker.
        rows->setPosition(0);
        table->init(*rows);
        rows->setPosition(0);
        if (table->handedOver) XMLsToLogic_.set(table->id, rows);
    }
    SoundManager::instance().setEeffectVolume(1);
    SoundManager::instance().setMusicVolume(1);
}

// --- All other tables --------------------------------------------------------------------------------------------

void LoadCommand::addConfigs() {
    for (const ConfigFile& file : ConfigFile::all()) {
        // Calling a null backupUrl would crash; this skips config_xml, the one entry without a
        // backup address.
        if (backup_ && !file.backupUrl) continue;
        int32_t weight = backup_ && file.id == AssetsConstants::SURVIVAL_RW_XML ? 1 : file.weight;
        addConfig(file.id, backup_ ? file.backupUrl() : file.url(), weight, file.versioned);
    }
}

/// Parses the files that no table is read from, so that damaged ones are noticed and removed from the cache.
void LoadCommand::checkUnread() {
    for (std::string_view id :
         {AssetsConstants::DISCOUNT_XML, AssetsConstants::VIP_XML, std::string_view("config_xml")}) {
        // On the backup root config_xml was never added, so there is nothing to check.
        if (!loader_->get(id)) continue;
        // Failures are only logged: no table depends on these files, so they must not make the
        // stage fail.
        try {
            document(id);
        } catch (const Error& fault) { debugLine(fault.what()); }
    }
}

void LoadCommand::readConfigs() {
    auto texts = [this](std::string_view id) {
        return whole(id, [this](const std::string& key) { return LoadManager::getJSON(loader_, key); });
    };
    Value language = texts(AssetsConstants::LANGUAGE_JSON), activities = texts(AssetsConstants::ACT_LANGUAGE_JSON);
    std::vector<std::pair<const ConfigReader*, Xml>> files;
    // Parsing all documents before the first reader runs means that malformed XML fails the stage
    // while the tables are still untouched.
    for (const ConfigReader& reader : ConfigReader::all()) files.emplace_back(&reader, document(reader.id));
    checkUnread();
    count(Code::CONFIG_LOAD_COMPLETE, QMGameEngine::getDay());

    // The texts come first: many tables read the names of their entries from them.
    LanManager::instance().setText(language);
    LanManager::instance().appendText(activities);
    XMLsToLogic_.set("language", language);
    for (auto& [reader, file] : files) {
        // Goes through whole again, so that a document which parses but which its reader rejects
        // is dropped from the cache too and fails the stage.
        if (reader->read) whole(reader->id, [read = reader->read, &file = file](const std::string&) { read(file); });
        if (!reader->handOver.empty()) XMLsToLogic_.set(reader->handOver, file.toValue());
    }
    // Token and icon are taken as raw bytes and never parsed here, although the token's key speaks
    // of XML.
    TokenConfig::instance().token = loader_->getBinary(AssetsConstants::SHORTCUT_TOKEN_XML);
    TokenConfig::instance().icon = loader_->getBinary(AssetsConstants::SHORTCUT_ICON);
    // Has to come last, as anything added to XMLsToLogic_ afterwards would not reach the worker.
    // The exchange leaves the member empty.
    RenderSide::s().thread->XMLsToLogic = std::exchange(XMLsToLogic_, {});
}

} // namespace qm
