/*
 * Connects over TCP, with TLS on request, and moves bytes for worker threads. The socket never
 * blocks: an operation is tried first, and when it cannot go on, WaitFor polls the socket together
 * with an event file before the next try. Read and Write hide from Send and Receive whether the
 * connection is encrypted. Close sets a flag that is never cleared and makes the event file
 * readable, so one object serves one connection.
 */
#include "engine/net/TcpSocket.h"

#include <fcntl.h>
#include <netdb.h>
#include <netinet/tcp.h>
#include <openssl/err.h>
#include <openssl/ssl.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <cstring>

#include "engine/net/Certificates.h"

namespace {
constexpr long blocked = -1, failed = -2;  // answers of Read and Write below 0

bool NoSignals() {
    std::signal(SIGPIPE, SIG_IGN);  // a broken connection is an answer, not the end of the program
    return true;
}
}  // namespace

// The encrypted side. One lock serves both directions, since the library allows one call at a time.
struct TcpSocket::Secure {
    std::mutex mutex;
    SSL_CTX* context = SSL_CTX_new(TLS_client_method());
    SSL* session = nullptr;
    ~Secure() {
        SSL_free(session);
        SSL_CTX_free(context);
    }
    template <class F>
    long Do(F operation, short& wanted) {
        // Held for one attempt, never while waiting, so a receiver that waits for data does not
        // keep a sender out.
        std::lock_guard lock(mutex);
        ERR_clear_error();  // what another connection left would be read as ours
        const int result = operation(session);
        if (result > 0) return result;
        const int reason = SSL_get_error(session, result);
        // The other side ended the encrypted stream in order, which reads like the end of a plain
        // one.
        if (reason == SSL_ERROR_ZERO_RETURN) return 0;
        // The direction may differ from the operation's: a read may first have to write for the
        // protocol, and polling for input would then wait in vain.
        wanted = reason == SSL_ERROR_WANT_WRITE ? POLLOUT : POLLIN;
        return reason == SSL_ERROR_WANT_READ || reason == SSL_ERROR_WANT_WRITE ? blocked : failed;
    }
};

TcpSocket::TcpSocket() : waker(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {
    // Done once for the whole process. The encrypted side needs it, since its writes do not pass
    // MSG_NOSIGNAL as the plain ones do.
    [[maybe_unused]] static const bool quiet = NoSignals();
}

TcpSocket::~TcpSocket() {
    // Wakes waiting threads but does not wait for them, so they must have left before the object
    // is destroyed.
    Close();
    secure.reset();
    // The session does not own the file, so it is closed here, after the session is gone.
    if (file >= 0) close(file);
    close(waker);
}

bool TcpSocket::Connect(const std::string& host, int port, double timeout, bool encrypted) {
    // The file stays set after a failed attempt too, so an object that has once opened a socket
    // cannot try again.
    if (file >= 0) return Fail("the connection was used before");
    addrinfo hints{}, *found = nullptr;
    hints.ai_socktype = SOCK_STREAM;
    const int problem = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found);
    if (problem != 0) return Fail(gai_strerror(problem));
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> addresses(found, &freeaddrinfo);
    // Each address gets the full time: two that stay silent take 20 seconds at a time-out of 10.
    for (const addrinfo* at = found; at && !connected && !closed; at = at->ai_next) connected = ConnectTo(*at, timeout);
    if (connected && encrypted) connected = StartSecure(host, timeout);
    // A Close that came meanwhile makes this false even though the connection was made.
    return IsConnected();
}

bool TcpSocket::ConnectTo(const addrinfo& address, double timeout) {
    // Left from the address tried before.
    if (file >= 0) close(file);
    file = socket(address.ai_family, address.ai_socktype | SOCK_CLOEXEC | SOCK_NONBLOCK, address.ai_protocol);
    if (file < 0) return Fail(std::strerror(errno));
    const int on = 1;
    // Small messages go out at once instead of being gathered.
    setsockopt(file, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    if (connect(file, address.ai_addr, address.ai_addrlen) == 0) return true;
    // The usual answer of a socket that does not block: the connection is still being made.
    if (errno != EINPROGRESS) return Fail(std::strerror(errno));
    if (!WaitFor(POLLOUT, timeout)) return false;
    // A refused connection makes the socket writable as well; only this error tells it from a good
    // one.
    int problem = 0;
    socklen_t size = sizeof problem;
    getsockopt(file, SOL_SOCKET, SO_ERROR, &problem, &size);
    return problem == 0 || Fail(std::strerror(problem));
}

bool TcpSocket::StartSecure(const std::string& host, double timeout) {
    // Kept local until the handshake is over, so every early return frees it and Read and Write
    // never see half a session.
    auto started = std::make_unique<Secure>();
    SSL_CTX_set_default_verify_paths(started->context);
    SSL_CTX_set_min_proto_version(started->context, TLS1_2_VERSION);
    // Adds to the system's certificates loaded above.
    if (const std::string own = Certificates::GetFile(); !own.empty())
        SSL_CTX_load_verify_locations(started->context, own.c_str(), nullptr);
    started->session = SSL_new(started->context);
    SSL_set_verify(started->session, SSL_VERIFY_PEER, nullptr);
    SSL_set_tlsext_host_name(started->session, host.c_str());
    // A numeric host is compared with the addresses in the certificate. For a name this call does
    // not answer 1, and the name is compared instead.
    if (X509_VERIFY_PARAM_set1_ip_asc(SSL_get0_param(started->session), host.c_str()) != 1)
        SSL_set1_host(started->session, host.c_str());
    // A write may take part of the bytes and say how many, which Send counts on, and a repeated
    // one may pass another buffer.
    SSL_set_mode(started->session, SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
    SSL_set_fd(started->session, file);
    // The handshake takes several rounds, and the time-out holds for each wait, not for the whole.
    for (;;) {
        short wanted = POLLIN;
        const long result = started->Do(SSL_connect, wanted);
        if (result > 0) break;
        if (result != blocked) {
            // A refused certificate gives a more exact reason than the failed handshake.
            const long check = SSL_get_verify_result(started->session);
            return Fail(check != X509_V_OK ? X509_verify_cert_error_string(check) : "no secure connection");
        }
        if (!WaitFor(wanted, timeout)) return false;
    }
    secure = std::move(started);
    return true;
}

bool TcpSocket::WaitFor(short events, double timeout) {
    pollfd files[] = {{file, events, 0}, {waker, POLLIN, 0}};
    int ready;
    // 2.5 seconds become 2500; 0 or less waits without limit. A signal starts the wait again with
    // the full time.
    do ready = poll(files, 2, timeout > 0 ? int(timeout * 1000) : -1);
    while (ready < 0 && errno == EINTR);
    // Asked first, because the waker also makes poll report something ready.
    if (closed) return Fail("closed");
    if (ready < 0) return Fail(std::strerror(errno));
    // A broken connection counts as ready too; the next Read or Write then reports it.
    return ready > 0 || Fail("no answer in time");
}

long TcpSocket::Read(std::span<char> buffer, short& wanted) {
    if (secure) return secure->Do([&](SSL* s) { return SSL_read(s, buffer.data(), int(buffer.size())); }, wanted);
    const long count = recv(file, buffer.data(), buffer.size(), 0);
    // An interrupted call counts as blocked and is tried again. wanted keeps what the caller set.
    return count >= 0 ? count : errno == EAGAIN || errno == EINTR ? blocked : failed;
}

long TcpSocket::Write(std::string_view bytes, short& wanted) {
    if (secure) return secure->Do([&](SSL* s) { return SSL_write(s, bytes.data(), int(bytes.size())); }, wanted);
    const long count = send(file, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    return count >= 0 ? count : errno == EAGAIN || errno == EINTR ? blocked : failed;
}

bool TcpSocket::Send(std::string_view bytes) {
    // If 6 of 10 bytes are taken, the loop goes on with the last 4. After a failure some may
    // already have been sent.
    while (!bytes.empty()) {
        if (!IsConnected()) return Fail("not connected");
        short wanted = POLLOUT;
        const long count = Write(bytes, wanted);
        if (count > 0)
            bytes.remove_prefix(std::size_t(count));
        else if (count != blocked)
            return Fail(std::strerror(errno));
        else if (!WaitFor(wanted, 0))
            return false;
    }
    return true;
}

std::optional<std::size_t> TcpSocket::Receive(std::span<char> buffer, double timeout) {
    while (IsConnected()) {
        short wanted = POLLIN;
        const long count = Read(buffer, wanted);
        if (count >= 0) return std::size_t(count);
        if (count == failed) return Fail(std::strerror(errno)), std::nullopt;
        if (!WaitFor(wanted, timeout)) return {};
    }
    Fail(closed ? "closed" : "not connected");
    return {};
}

void TcpSocket::Close() {
    // Only the first call goes on.
    if (closed.exchange(true)) return;
    const std::uint64_t one = 1;
    // Nobody reads this back, so it wakes every waiting thread and every later wait.
    [[maybe_unused]] const auto written = write(waker, &one, sizeof one);
    // The number of the file stays taken until the end, so that no waiting thread reads from a stranger's.
    if (connected) shutdown(file, SHUT_RDWR);
}

std::string TcpSocket::GetError() const {
    std::lock_guard lock(mutex);
    return error;
}

bool TcpSocket::Fail(std::string reason) {
    // Sender and receiver may fail at the same time and share the one text.
    std::lock_guard lock(mutex);
    error = std::move(reason);
    return false;
}
