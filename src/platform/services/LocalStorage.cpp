/*
 * Keeps named records in an SQLite file and shares each one among its holders in a worker. `open`
 * looks in `records_` and loads a record through `read` only the first time. Changes stay in
 * memory until `flush`, which has `write` compare the record with `written_`, the bytes last known
 * to be in the file, and store just the differences in one transaction. `dispose` flushes what is
 * open and makes later changes write through. Damage is met at two levels: a broken file is
 * renamed and begun anew, a broken entry is moved to another record name.
 */
#include "platform/services/LocalStorage.h"

#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/data/ObjectCodec.h"
#include "platform/services/Settings.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

namespace {

// What was flushed outlives the program. Waiting for the disk, too, would hold up frames.
constexpr const char* SCHEMA = R"(
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = NORMAL;
    CREATE TABLE IF NOT EXISTS record (path TEXT, name TEXT, flushes INTEGER, PRIMARY KEY (path, name)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS entry (path TEXT, name TEXT, key TEXT, value BLOB, PRIMARY KEY (path, name, key)) WITHOUT ROWID;
)";
// How long a statement waits for a lock held by another connection before it fails.
constexpr int WAIT_FOR_OTHERS_MS = 5000;

// Opening can fail without leaving a handle when memory runs out, hence the test for null.
[[noreturn]] void fail(sqlite3* database) {
    throw IoError(std::string("local storage: ") + (database ? sqlite3_errmsg(database) : "out of memory"));
}

void execute(sqlite3* database, const char* sql) {
    if (sqlite3_exec(database, sql, nullptr, nullptr, nullptr) != SQLITE_OK) fail(database);
}

/// One prepared statement; texts are bound in order.
class Statement {
public:
    Statement(sqlite3* database, const char* sql) : database_(database) {
        // A throw here skips the destructor, but SQLite leaves no statement behind when preparing
        // fails.
        if (sqlite3_prepare_v2(database, sql, -1, &statement_, nullptr) != SQLITE_OK) fail(database);
    }
    // A copy would finalize the same statement twice.
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;
    ~Statement() { sqlite3_finalize(statement_); }

    // SQLite counts parameters from 1, so `bound_` is raised before use. SQLITE_TRANSIENT makes
    // SQLite copy the bytes, so the argument may be a temporary.
    Statement& text(const std::string& value) {
        return checked(
            sqlite3_bind_text64(statement_, ++bound_, value.data(), value.size(), SQLITE_TRANSIENT, SQLITE_UTF8));
    }
    Statement& blob(const std::string& value) {
        return checked(sqlite3_bind_blob64(statement_, ++bound_, value.data(), value.size(), SQLITE_TRANSIENT));
    }
    /// True while there are rows.
    bool step() {
        int result = sqlite3_step(statement_);
        if (result != SQLITE_ROW && result != SQLITE_DONE) fail(database_);
        return result == SQLITE_ROW;
    }
    // SQLite gives a null pointer for an empty blob as well as for NULL; both become "". The bytes
    // are copied because they last only until the next step.
    std::string column(int index) {
        const void* bytes = sqlite3_column_blob(statement_, index);
        size_t size = static_cast<size_t>(sqlite3_column_bytes(statement_, index));
        return bytes ? std::string(static_cast<const char*>(bytes), size) : std::string();
    }

private:
    Statement& checked(int result) {
        if (result != SQLITE_OK) fail(database_);
        return *this;
    }
    sqlite3* database_;
    sqlite3_stmt* statement_ = nullptr;
    int bound_ = 0;
};

/// A transaction, which is rolled back at the end of its scope unless `commit` was called.
class Transaction {
public:
    // IMMEDIATE takes the write lock at the start, so waiting for other writers happens here and
    // not halfway through the changes.
    explicit Transaction(sqlite3* database) : database_(database) { execute(database, "BEGIN IMMEDIATE"); }
    Transaction(const Transaction&) = delete;
    Transaction& operator=(const Transaction&) = delete;
    ~Transaction() {
        // Not through `execute`, which throws: this may run while another exception is under way.
        if (open_) sqlite3_exec(database_, "ROLLBACK", nullptr, nullptr, nullptr);
    }
    void commit() {
        // `open_` is cleared only after COMMIT has worked, so a failed one is still rolled back.
        execute(database_, "COMMIT");
        open_ = false;
    }

private:
    sqlite3* database_;
    bool open_ = true;
};

/// Whether every page can be read: one that can't would fail each start anew.
bool isWhole(sqlite3* database) {
    Statement check(database, "PRAGMA quick_check(1)");
    return check.step() && check.column(0) == "ok";
}

/// The open file, none when it is damaged; throws when it can't be used.
sqlite3* openFile(const std::string& file) {
    // SQLite gives its side files the mode of the main one.
    if (int made = ::open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600); made >= 0) ::close(made);
    sqlite3* database = nullptr;
    try {
        if (sqlite3_open_v2(file.c_str(), &database, SQLITE_OPEN_READWRITE, nullptr) != SQLITE_OK) fail(database);
        sqlite3_busy_timeout(database, WAIT_FOR_OTHERS_MS);
        execute(database, SCHEMA);
        if (isWhole(database)) return database;
        sqlite3_close_v2(database);
        return nullptr;
    } catch (...) {
        // The code has to be read before the handle is closed. Only damage gives null, which lets
        // the caller start anew; a lock or a full disk throws on and leaves the file in place.
        int result = sqlite3_errcode(database);
        sqlite3_close_v2(database);
        if (result == SQLITE_NOTADB || result == SQLITE_CORRUPT) return nullptr;
        throw;
    }
}

// Replaces an earlier ".damaged" file. The side files belong to the old database and must not be
// found next to the new one.
void setAside(const std::string& file) {
    Log::warning("the local storage is damaged; it is set aside and begun anew");
    std::error_code ignored;
    std::filesystem::rename(file, file + ".damaged", ignored);
    for (const char* side : {"-wal", "-shm"}) std::filesystem::remove(file + side, ignored);
}

} // namespace

// --- The storage -------------------------------------------------------------------------------------------------

Ref<StorageRecord> LocalStorage::open(const std::string& name, const std::string& path) {
    LocalStorage& storage = perWorker<LocalStorage>();
    // The zero byte keeps pairs apart: without it, path "/a" with name "b" and path "/" with name
    // "ab" would share the key "/ab". If `read` throws, an empty `Ref` stays in the map and the
    // next `open` tries again.
    Ref<StorageRecord>& record = storage.records_[path + '\0' + name];
    if (!record) record = storage.read(path, name);
    return record;
}

Ref<StorageRecord> LocalStorage::read(const std::string& path, const std::string& name) {
    Ref<StorageRecord> record = make<StorageRecord>(path, name);
    Statement rows(database(), "SELECT key, value FROM entry WHERE path = ? AND name = ? ORDER BY key");
    rows.text(path).text(name);
    std::vector<std::string> unreadable;
    while (rows.step()) {
        std::string key = rows.column(0), bytes = rows.column(1);
        try {
            // Decoding comes first, so an entry that fails is in neither `values_` nor `written_`,
            // and a later flush won't delete it.
            record->values_.set(key, decodeObject(*make<ByteArray>(std::string_view(bytes))));
            record->written_[key] = bytes;
        } catch (const Error& e) {
            Log::warning("an entry of the local storage can't be read, and is set aside: " + std::string(e.what()));
            // Only noted here, so that the table isn't changed under the running SELECT.
            unreadable.push_back(key);
        }
    }
    for (const std::string& key : unreadable) // a new one may take its place
        Statement(database(),
                  "UPDATE OR REPLACE entry SET name = name || '.damaged' WHERE path = ? AND name = ? AND key = ?")
            .text(path)
            .text(name)
            .text(key)
            .step();
    return record;
}

// Opens the file at first use. A damaged one is set aside and opening is tried once more; a second
// failure of that kind throws.
sqlite3* LocalStorage::database() {
    std::string file = (Settings::folder() / "storage.db").string();
    if (!database_) database_ = openFile(file);
    if (database_) return database_;
    setAside(file);
    database_ = openFile(file);
    if (!database_) throw IoError("local storage: damaged");
    return database_;
}

void LocalStorage::write(StorageRecord& record) {
    std::map<std::string, std::string> now;
    // Encoding is done before the transaction, so a value that can't be encoded leaves the file
    // untouched and no lock is held meanwhile.
    for (const std::string& key : record.keys()) now[key] = encodeObject(record.values_[key])->toString();

    sqlite3* file = database();
    Transaction transaction(file);
    // Written even when no entry has changed: callers flush to find out whether the storage works.
    Statement(file, "INSERT INTO record VALUES (?, ?, 1) ON CONFLICT DO UPDATE SET flushes = flushes + 1")
        .text(record.path_)
        .text(record.name_)
        .step();
    // With a, b and d in `written_`, and a unchanged, b changed and c new in `now`, this writes b
    // and c, and the loop below deletes d. Entries that another worker stored under other keys
    // stay.
    for (auto& [key, bytes] : now) {
        auto before = record.written_.find(key);
        if (before != record.written_.end() && before->second == bytes) continue;
        Statement(file, "INSERT OR REPLACE INTO entry VALUES (?, ?, ?, ?)")
            .text(record.path_)
            .text(record.name_)
            .text(key)
            .blob(bytes)
            .step();
    }
    for (auto& [key, bytes] : record.written_) {
        if (now.contains(key)) continue;
        Statement(file, "DELETE FROM entry WHERE path = ? AND name = ? AND key = ?")
            .text(record.path_)
            .text(record.name_)
            .text(key)
            .step();
    }
    transaction.commit();
    // Only after the commit: if a step above throws, `written_` still describes the file and the
    // next flush finds the same differences.
    record.written_ = std::move(now);
}

// `close` logs an `Error` instead of throwing it, so one record that fails doesn't keep the others
// from being written.
void LocalStorage::dispose() {
    for (auto& [name, record] : records_) {
        if (!record) continue;
        record->close();
        record->writesThrough_ = true; // whoever is told of the end later may still change it
    }
}

LocalStorage::~LocalStorage() { sqlite3_close_v2(database_); }

// --- A record ----------------------------------------------------------------------------------------------------

StorageRecord::StorageRecord(std::string path, std::string name)
    : path_(std::move(path)), name_(std::move(name)), values_(Value::record()) {}

Value StorageRecord::get(std::string_view key) const { return values_[key]; }
bool StorageRecord::has(std::string_view key) const { return values_.has(key); }
std::vector<std::string> StorageRecord::keys() const { return values_.keys(); }

void StorageRecord::set(std::string_view key, Value value) {
    values_.set(key, std::move(value));
    if (writesThrough_) close();
}

void StorageRecord::remove(std::string_view key) {
    values_.remove(key);
    if (writesThrough_) close();
}

// Writes at once and ignores its argument. A failure is thrown, so a returned value means that the
// commit worked.
std::string StorageRecord::flush(double) {
    perWorker<LocalStorage>().write(*this);
    return std::string(FLUSHED);
}

// A flush for callers that can't handle failure. The record keeps its values and stays usable.
void StorageRecord::close() {
    try {
        flush();
    } catch (const Error& e) { Log::error(e.what()); }
}
