/*
 * Wraps calls of the standard library and of POSIX so that a failure leaves as a FileError, with a
 * FileProblem that the caller can act on and a text that names the path. Codes from
 * std::filesystem and from errno meet in Fail, which sorts them. Content is written to a temporary
 * file beside the target and renamed over it. Listing files and listing folders share one walk,
 * Collect, which filters names with Matches. FlushFolder opens the files anew just to push their
 * content to the disk.
 */
#include "engine/files/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <fstream>
#include <system_error>

namespace Velmora {

namespace fs = std::filesystem;

namespace {

[[noreturn]] void Fail(const std::error_code& error, const Path& path) {
    auto problem = FileProblem::Other;
    // Comparing with std::errc goes by meaning, so codes of the system category and those built
    // from errno with the generic category both match.
    if (error == std::errc::permission_denied || error == std::errc::operation_not_permitted ||
        error == std::errc::read_only_file_system) {
        problem = FileProblem::Denied;
    } else if (error == std::errc::filename_too_long) {
        problem = FileProblem::PathTooLong;
    } else if (error == std::errc::not_a_directory) {
        problem = FileProblem::FolderMissing;
    } else if (error == std::errc::no_such_file_or_directory) {
        // The system gives the same code for a missing file and for a missing folder on the way to
        // it, so the parent decides. For "a/b" the result is FileMissing when "a" is a folder and
        // FolderMissing otherwise. A bare name has no parent and counts as FileMissing.
        const Path folder = path.parent_path();
        problem =
            folder.empty() || FolderExists(folder) ? FileProblem::FileMissing : FileProblem::FolderMissing;
    }
    throw FileError(problem, path.string() + ": " + error.message());
}

void Check(const std::error_code& error, const Path& path) {
    if (error) Fail(error, path);
}

[[noreturn]] void FailWithErrno(const Path& path) {
    // Streams need not set errno. A zero would make a code that means success, so EIO takes its
    // place, and Fail turns that into Other.
    Fail(std::error_code(errno != 0 ? errno : EIO, std::generic_category()), path);
}

// The action gets the open descriptor and follows the manner of fsync: 0 for success, otherwise
// the reason is in errno.
template <class Action>
void WithOpened(const Path& path, const Action& action) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) FailWithErrno(path);
    // Kept before close, which may overwrite errno.
    const int problem = action(file) == 0 ? 0 : errno;
    close(file);
    errno = problem;
    if (problem != 0) FailWithErrno(path);
}

// Walks through both texts once and goes back just to the last star. With "*.save" and "a.b.save"
// the star first takes "a"; ".s" then fails at "b", so the star takes "a." and then "a.b", after
// which ".save" fits to the end. Earlier stars need no second try, as what follows them was
// already matched at the earliest place.
bool Matches(std::string_view name, std::string_view pattern) {
    std::size_t n = 0, p = 0, star = std::string_view::npos, resume = 0;
    while (n < name.size()) {
        if (p < pattern.size() && pattern[p] == '*') {
            star = p++;
            resume = n;
        } else if (p < pattern.size() && (pattern[p] == '?' || pattern[p] == name[n])) {
            n++, p++;
        } else if (star != std::string_view::npos) {  // let the last star take one more
            p = star + 1;
            n = ++resume;
        } else {
            return false;
        }
    }
    // The name is used up, so what remains of the pattern must be able to stand for nothing: "a*"
    // fits "a", "a?" does not.
    return pattern.find_first_not_of('*', p) == std::string_view::npos;
}

template <class Iterator>
void Collect(const Path& folder, std::string_view pattern, bool folders, std::vector<Path>& found) {
    std::error_code error;
    // increment with an error code replaces ++, which would throw the library's own exception
    // instead of a FileError. After an error the loop ends and the checks below report it.
    for (Iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        std::error_code ignored;  // an entry that vanishes meanwhile is none
        const bool fits = folders ? entry->is_directory(ignored) : entry->is_regular_file(ignored);
        if (fits && Matches(entry->path().filename().string(), pattern)) found.push_back(entry->path());
    }
    // Fail would look at the parent and speak of a missing file, but here the path itself is the
    // folder asked for.
    if (error == std::errc::no_such_file_or_directory)
        throw FileError(FileProblem::FolderMissing, folder.string());
    Check(error, folder);
}

std::vector<Path> List(const Path& folder, std::string_view pattern, Search search, bool folders) {
    std::vector<Path> found;
    if (search == Search::AllBelow) {
        Collect<fs::recursive_directory_iterator>(folder, pattern, folders, found);
    } else {
        Collect<fs::directory_iterator>(folder, pattern, folders, found);
    }
    // The system lists entries in no promised order; sorting makes the result the same from run to
    // run.
    std::sort(found.begin(), found.end());
    return found;
}

}  // namespace

bool FileExists(const Path& path) {
    // A path that can't be looked at, for lack of rights for instance, counts as absent.
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}

bool FolderExists(const Path& path) {
    std::error_code ignored;
    return fs::is_directory(path, ignored);
}

std::string ReadFile(const Path& path) {
    // Cleared so that an old error of some other call is not reported as the reason.
    errno = 0;
    // Opened at its end, so that tellg gives the size.
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!file) FailWithErrno(path);
    const auto size = static_cast<std::streamoff>(file.tellg());
    // Linux lets a folder be opened for reading, so it is refused here, before its size is used to
    // take memory.
    if (size < 0 || FolderExists(path)) FailWithErrno(path);
    std::string content(static_cast<std::size_t>(size), '\0');
    file.seekg(0);
    if (!file.read(content.data(), size)) FailWithErrno(path);
    return content;
}

void WriteFile(const Path& path, std::string_view content) {
    Path temporary = path;
    // In the same folder, and so normally on the same file system, where a rename replaces the
    // target in one step.
    temporary += ".writing";
    errno = 0;
    std::ofstream file(temporary, std::ios::binary | std::ios::trunc);
    if (!file) FailWithErrno(path);
    file.write(content.data(), static_cast<std::streamsize>(content.size()));
    // Closing writes out what is still buffered, so a full disk may show up just here. The stream
    // is therefore tested after it, and a failed one is not renamed.
    file.close();
    std::error_code error;
    if (file) fs::rename(temporary, path, error);
    if (!file || error) {
        // Taken before the temporary file is removed, since the removal can change errno.
        const std::error_code reason =
            error ? error : std::error_code(errno != 0 ? errno : EIO, std::generic_category());
        std::error_code ignored;
        fs::remove(temporary, ignored);
        Fail(reason, path);
    }
}

void CopyFile(const Path& from, const Path& to) {
    std::error_code error;
    fs::copy_file(from, to, fs::copy_options::overwrite_existing, error);
    // Blames the source when it is not a regular file, and the target otherwise.
    if (error) Fail(error, FileExists(from) ? to : from);
}

void DeleteFile(const Path& path) {
    std::error_code error;
    // fs::remove would also delete an empty folder. For a path that isn't there it reports no
    // error.
    if (FolderExists(path)) Fail(std::make_error_code(std::errc::is_a_directory), path);
    fs::remove(path, error);
    Check(error, path);
}

void CreateFolder(const Path& path) {
    std::error_code error;
    fs::create_directories(path, error);
    // The second test catches a path where something other than a folder stands and creation
    // itself reported nothing.
    if (error || !FolderExists(path))
        Fail(error ? error : std::make_error_code(std::errc::file_exists), path);
}

void CopyFolder(const Path& from, const Path& to) {
    // Tested before the target is made, so that a missing source leaves no empty folder behind.
    // Files of the same name in the target are replaced, others there stay.
    if (!FolderExists(from)) throw FileError(FileProblem::FolderMissing, from.string());
    CreateFolder(to);
    std::error_code error;
    fs::copy(from, to, fs::copy_options::recursive | fs::copy_options::overwrite_existing, error);
    Check(error, to);
}

void DeleteFolder(const Path& path) {
    // fs::remove_all would delete a single file as well.
    if (FileExists(path)) Fail(std::make_error_code(std::errc::not_a_directory), path);
    std::error_code error;
    fs::remove_all(path, error);
    Check(error, path);
}

void Move(const Path& from, const Path& to) {
    std::error_code error;
    // rename would silently replace a file. The status is that of a link itself, so a link that
    // leads nowhere also counts as something standing there.
    if (fs::exists(fs::symlink_status(to, error))) Fail(std::make_error_code(std::errc::file_exists), to);
    // Looking for a target that isn't there may leave an error, and that is the good case.
    error.clear();
    fs::rename(from, to, error);
    if (error) Fail(error, fs::exists(from) ? to : from);
}

void FlushFolder(const Path& path) {
    const auto files = ListFiles(path);
    // Another thread's WriteFile may have renamed its temporary file since.
    const auto ifStillThere = [](const Path& file, auto action) {
        try {
            WithOpened(file, action);
        } catch (const FileError& error) {
            if (error.problem != FileProblem::FileMissing) throw;
        }
    };
    // Once all are on their way, the first wait is nearly the only one.
    for (const Path& file : files) {
        // Starts the writing without waiting for it; offset 0 and length 0 mean the whole file.
        ifStillThere(file, [](int opened) { return sync_file_range(opened, 0, 0, SYNC_FILE_RANGE_WRITE); });
    }
    // fsync does the waiting, and also covers the file's size and other data about it.
    for (const Path& file : files) ifStillThere(file, fsync);
    // The names belong to the folder, not to its files, so a rename needs this one to last.
    WithOpened(path, fsync);
}

std::vector<Path> ListFiles(const Path& folder, std::string_view pattern, Search search) {
    return List(folder, pattern, search, false);
}

std::vector<Path> ListFolders(const Path& folder, std::string_view pattern, Search search) {
    return List(folder, pattern, search, true);
}

}  // namespace Velmora
