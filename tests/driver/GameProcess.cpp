#include "GameProcess.h"

#include <signal.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <optional>
#include <utility>

#include "Commands.h"

namespace {

bool sendText(int line, const std::string& text) {
    const auto length = uint32_t(text.size());
    std::string bytes(reinterpret_cast<const char*>(&length), sizeof length);
    bytes += text;
    for (size_t sent = 0; sent < bytes.size();) {
        const auto now = send(line, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        if (now <= 0) return false;
        sent += size_t(now);
    }
    return true;
}

std::optional<std::string> receiveText(int line) {
    uint32_t length = 0;
    if (recv(line, &length, sizeof length, MSG_WAITALL) != sizeof length) return {};
    std::string text(length, '\0');
    if (recv(line, text.data(), length, MSG_WAITALL) != ssize_t(length)) return {};
    return text;
}

constexpr char good = '+', bad = '-';
const std::string thatWasAll; // no command is empty

std::string answerTo(const std::function<std::string()>& answer) {
    try {
        return good + answer();
    } catch (const std::exception& mistake) {
        return bad + std::string(mistake.what());
    }
}

} // namespace

GameProcess::GameProcess(const std::function<Answer()>& begin) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM, 0, ends)) throw Mistake("no line to the game");
    game = fork();
    if (game == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL); // never plays on alone
        ::close(ends[0]);
        Answer answer;
        sendText(ends[1], answerTo([&] {
                     answer = begin();
                     return "";
                 }));
        while (const auto command = receiveText(ends[1])) {
            if (*command == thatWasAll) std::exit(0);
            sendText(ends[1], answerTo([&] { return answer(*command); }));
        }
        _exit(0); // the script went wrong, in the middle of the game: there is no order to end in
    }
    ::close(ends[1]);
    line = ends[0];
    receive();
}

std::string GameProcess::ask(const std::string& command) {
    sendText(line, command);
    return receive();
}

std::string GameProcess::receive() {
    const auto answer = receiveText(line);
    if (!answer) {
        end();
        throw Mistake("the game ended by itself");
    }
    if (answer->front() == bad) throw Mistake(answer->substr(1));
    return answer->substr(1);
}

void GameProcess::end() {
    sendText(line, thatWasAll);
    ::close(std::exchange(line, -1));
    int how = 0;
    waitpid(std::exchange(game, 0), &how, 0);
    if (WIFSIGNALED(how)) throw Mistake(std::string("the game crashed: ") + strsignal(WTERMSIG(how)));
    if (WEXITSTATUS(how)) throw Mistake("the game ended with code " + std::to_string(WEXITSTATUS(how)));
}

void GameProcess::kill() {
    if (!game) return;
    ::kill(game, SIGKILL);
    waitpid(std::exchange(game, 0), nullptr, 0);
    ::close(std::exchange(line, -1));
}
