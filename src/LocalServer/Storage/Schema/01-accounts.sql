-- Times are unix seconds. "folded" is a name in upper case: SQLite itself ignores the case of ASCII letters only.
CREATE TABLE accounts (
    key INTEGER PRIMARY KEY,
    device BLOB UNIQUE,                      -- hash of the device id; none for computer players and for those who left
    last_device BLOB,                        -- the same of the device that logged in last
    pid TEXT UNIQUE,
    name TEXT, folded TEXT UNIQUE, name_changes INTEGER NOT NULL DEFAULT 0,
    sync_id INTEGER NOT NULL, has_synced INTEGER NOT NULL DEFAULT 0,
    zone TEXT NOT NULL DEFAULT '', last_time INTEGER NOT NULL DEFAULT 0, has_left INTEGER NOT NULL DEFAULT 0,
    stage INTEGER NOT NULL DEFAULT 0, avatar INTEGER NOT NULL DEFAULT 0   -- copies from the state, for other players' lists
) STRICT;

-- "proof" is the hash of the identity's user id.
CREATE TABLE identities (type INTEGER, proof BLOB, account INTEGER NOT NULL REFERENCES accounts, linked INTEGER NOT NULL,
    PRIMARY KEY (type, proof)) STRICT;
CREATE INDEX identities_of ON identities (account);

-- All sections as one packed record.
CREATE TABLE states (account INTEGER PRIMARY KEY REFERENCES accounts, record BLOB NOT NULL) STRICT;

-- Uploaded logs and inquiries as they came; an account keeps its newest of each kind.
CREATE TABLE logs (id INTEGER PRIMARY KEY, account INTEGER NOT NULL REFERENCES accounts, kind TEXT NOT NULL,
    time INTEGER NOT NULL, record BLOB NOT NULL) STRICT;
CREATE INDEX logs_of ON logs (account, kind, id);

-- What an account gets once: a coupon, the link reward, a day's present.
CREATE TABLE claims (account INTEGER REFERENCES accounts, what TEXT, time INTEGER NOT NULL, PRIMARY KEY (account, what)) STRICT;

-- An id never comes back: games remember the ones they were paid for. "opened_in" names a connection.
CREATE TABLE mails (id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER NOT NULL REFERENCES accounts,
    expire INTEGER NOT NULL, opened_in TEXT, record BLOB NOT NULL) STRICT;
CREATE INDEX mails_of ON mails (account);
