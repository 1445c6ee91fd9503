// A web server on this machine, for what has to go through a real connection.
#pragma once

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <unistd.h>

#include <map>
#include <string>

#include "stage/base/Reading.h"

// Answers every request with what the test has put under its path; the app's frames drive it.
class Server {
public:
    Server() {
        sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof place;
        auto* const any = reinterpret_cast<sockaddr*>(&place);
        EXPECT_TRUE(bind(door_, any, size) == 0 && listen(door_, 32) == 0 && getsockname(door_, any, &size) == 0);
        address = "http://localhost:" + std::to_string(ntohs(place.sin_port));
    }
    ~Server() {
        for (const auto& [line, request] : lines_) close(line);
        close(door_);
    }

    struct Reply {
        int status = 404; // 0: it never answers
        std::string body;
        std::size_t missing = 0; // bytes that are promised and not sent
    };
    std::map<std::string, Reply> replies;
    std::string address, lastRequest;

    // For a test that answers by itself: a connection that has come in, or -1.
    int nextLine() const { return accept4(door_, nullptr, nullptr, SOCK_NONBLOCK); }

    void step() {
        for (int line; (line = accept(door_, nullptr, nullptr)) >= 0;) lines_[line];
        std::erase_if(lines_, [this](auto& line) { return serve(line.first, const_cast<std::string&>(line.second)); });
    }

private:
    bool serve(int line, std::string& request) {
        char piece[4096];
        if (const ssize_t size = recv(line, piece, sizeof piece, MSG_DONTWAIT); size > 0) {
            request.append(piece, std::size_t(size));
            return false;
        }
        if (request.find("\r\n\r\n") == request.npos) return false;
        lastRequest = request;
        const Reply& reply = replies[stage::wordsOf(request).at(1)];
        if (reply.status == 0) return false;
        const std::string answer = "HTTP/1.1 " + std::to_string(reply.status) + " So\r\nConnection: close\r\n" +
                                   "Content-Length: " + std::to_string(reply.body.size() + reply.missing) + "\r\n\r\n" +
                                   (request.starts_with("HEAD") ? "" : reply.body);
        send(line, answer.data(), answer.size(), MSG_NOSIGNAL);
        close(line);
        return true;
    }

    const int door_ = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
    std::map<int, std::string> lines_;
};
