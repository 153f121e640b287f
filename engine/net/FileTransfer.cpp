/*
 * Feeds a local file into an HttpAnswer, at most 64 KB per Advance, with the status 200 set once
 * the file is open.
 */
#include "engine/net/FileTransfer.h"

#include <fstream>

#include "engine/files/Files.h"

namespace Internal {
namespace {

class FileTransfer final : public Transfer {
public:
    // The answer is held by reference and must outlive the transfer.
    FileTransfer(const String& file, HttpAnswer& answer) : _file(file), _answer(answer) {
        _answer.length = Files::GetLength(file);
        _stream.open(Files::ToNative(file), std::ios::binary);
        if (!_stream) throw FileError::FromSystem(file, "read");
        _answer.status = 200;
    }

    Step Advance() override {
        std::array<char, 64 * 1024> piece;
        // The last piece is shorter, and an empty file asks for 0 bytes and finishes on the first
        // call. A file that has shrunk since its length was taken fails the read.
        const int64_t count = std::min<int64_t>(piece.size(), _answer.length - _answer.received);
        if (!_stream.read(piece.data(), count)) throw FileError(_file, "read", "it ends too early");
        _answer.Add(std::string_view(piece.data(), count));
        return _answer.received < _answer.length ? Step::Moved : Step::Finished;
    }

private:
    String _file;
    HttpAnswer& _answer;
    std::ifstream _stream;
};

} // namespace

std::unique_ptr<Transfer> ReadFile(const String& file, HttpAnswer& answer) {
    return std::make_unique<FileTransfer>(file, answer);
}

} // namespace Internal
