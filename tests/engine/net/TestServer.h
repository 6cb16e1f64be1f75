/*
 * Listens on a free loopback port and hands each connection, plain or over TLS, to the test's
 * handler on a thread of its own. The constructor makes the certificate if asked, binds, and then
 * starts the accepting thread, which lists each descriptor and its thread under the mutex. A
 * serving thread takes its descriptor off that list when the handler is done. The destructor
 * relies on its order: it ends accepting first, then wakes the connections, joins their threads,
 * and frees the socket and the TLS context last.
 */
#pragma once
// A server on the loopback address for the time of a test. Each connection gets a thread that runs the handler.
#include <arpa/inet.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"

class TestServer {
public:
    class Connection {
    public:
        std::string Read();  // what has come, waiting for at least one byte; empty at the end
        void Write(std::string_view bytes);
        // A whole web request: its head, and the body that the head announces.
        std::string ReadRequest();
        // Headers are whole lines that each end in CR LF, since the blank line that closes the
        // head follows them directly.
        void Answer(int status, std::string_view body, std::string_view headers = "");

    private:
        friend class TestServer;
        int file = -1;
        ssl_st* session = nullptr;
    };
    using Handler = std::function<void(Connection&)>;

    explicit TestServer(Handler handler, bool secure = false);
    ~TestServer();  // ends the connections and waits for their threads
    int GetPort() const { return port; }
    std::string GetAddress() const { return (secure ? "https" : "http") + ("://127.0.0.1:" + std::to_string(port)); }
    const std::string& GetCertificate() const { return certificate; }  // a file to trust it by

private:
    void Accept();
    void Serve(int file);
    void MakeCertificate();

    Handler handler;
    bool secure;
    int listener = -1, port = 0;
    std::string certificate;
    ssl_ctx_st* context = nullptr;
    std::mutex mutex;
    std::vector<int> open;
    std::vector<std::thread> threads;
    std::thread accepting;
};

inline std::string TestServer::Connection::Read() {
    char buffer[4096];
    const long count = session ? SSL_read(session, buffer, sizeof buffer) : recv(file, buffer, sizeof buffer, 0);
    return count > 0 ? std::string(buffer, std::size_t(count)) : "";
}

inline void TestServer::Connection::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        // In the plain branch MSG_NOSIGNAL turns a send to a peer that has gone into an error
        // return; without it SIGPIPE would end the test process.
        const long count = session ? SSL_write(session, bytes.data(), int(bytes.size()))
                                   : send(file, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (count <= 0) return;
        bytes.remove_prefix(std::size_t(count));
    }
}

inline std::string TestServer::Connection::ReadRequest() {
    std::string request;
    // No length is known before the head has come, so the largest number keeps the loop reading.
    std::size_t length = std::string::npos;
    while (request.size() < length) {
        const std::string more = Read();
        if (more.empty()) break;
        request += more;
        const std::size_t head = request.find("\r\n\r\n");
        if (head == request.npos) continue;
        length = head + 4;
        const std::size_t announced = Lower(request).find("content-length:");
        // 15 is the length of the searched text; atoi skips blanks and stops at the line's end. A
        // head that ends at 40 with an announced 10 gives 40 + 4 + 10 = 54 bytes to wait for.
        // Without the header npos is not below head, and the body counts as empty.
        if (announced < head) length += std::size_t(std::atoi(request.c_str() + announced + 15));
    }
    return request;
}

inline void TestServer::Connection::Answer(int status, std::string_view body, std::string_view headers) {
    Write(Format("HTTP/1.1 {0} Answer\r\nContent-Length: {1}\r\nConnection: close\r\n{2}\r\n", status, body.size(),
                 headers));
    Write(body);
}

inline TestServer::TestServer(Handler handler, bool secure) : handler(std::move(handler)), secure(secure) {
    if (secure) MakeCertificate();
    listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    // Port 0 lets the system choose a free one, which getsockname then tells.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(listener, reinterpret_cast<sockaddr*>(&address), size);
    listen(listener, 16);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    accepting = std::thread([this] { Accept(); });
}

inline TestServer::~TestServer() {
    // Wakes the waiting accept4, which then fails and ends the loop. After the join nothing is
    // added to either list any more.
    shutdown(listener, SHUT_RDWR);
    accepting.join();
    {
        // The lock ends before the joins: Serve takes the same mutex at its end and would wait
        // forever.
        std::lock_guard lock(mutex);
        for (int file : open) shutdown(file, SHUT_RDWR);
    }
    for (std::thread& thread : threads) thread.join();
    close(listener);
    SSL_CTX_free(context);
}

inline void TestServer::Accept() {
    for (int file; (file = accept4(listener, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
        std::lock_guard lock(mutex);
        open.push_back(file);
        threads.emplace_back([this, file] { Serve(file); });
    }
}

inline void TestServer::Serve(int file) {
    Connection connection;
    connection.file = file;
    if (secure) {
        connection.session = SSL_new(context);
        SSL_set_fd(connection.session, file);
    }
    if (!secure || SSL_accept(connection.session) == 1) handler(connection);
    if (secure) SSL_shutdown(connection.session);
    SSL_free(connection.session);
    std::lock_guard lock(mutex);
    // Erased and closed under one lock: a closed number may soon belong to another socket, which
    // the destructor would then shut down.
    std::erase(open, file);
    close(file);
}

inline void TestServer::MakeCertificate() {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* own = X509_new();
    // The stored number is one below the version: 2 means version 3, which extensions need.
    X509_set_version(own, 2);
    X509_gmtime_adj(X509_getm_notBefore(own), -3600);
    X509_gmtime_adj(X509_getm_notAfter(own), 3600);
    X509_set_pubkey(own, key);
    X509_NAME_add_entry_by_txt(X509_get_subject_name(own), "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>("test"), -1, -1, 0);
    X509_set_issuer_name(own, X509_get_subject_name(own));
    // Clients match an address against this extension and not against the common name.
    X509_EXTENSION* name = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
    X509_add_ext(own, name, -1);
    X509_EXTENSION_free(name);
    X509_sign(own, key, EVP_sha256());

    context = SSL_CTX_new(TLS_server_method());
    SSL_CTX_use_certificate(context, own);
    SSL_CTX_use_PrivateKey(context, key);
    certificate = Format("{0}/test-server-{1}.pem", BUILD_FOLDER, getpid());
    std::FILE* file = std::fopen(certificate.c_str(), "w");
    PEM_write_X509(file, own);
    std::fclose(file);
    // The context holds references of its own to both.
    X509_free(own);
    EVP_PKEY_free(key);
}
