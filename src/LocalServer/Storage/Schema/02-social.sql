CREATE INDEX accounts_seen ON accounts (last_time);

-- A friendship is two rows. "heart_sent" is when the account last sent one, "heart_received" when one came that it has not claimed.
CREATE TABLE friends (account INTEGER REFERENCES accounts, other INTEGER REFERENCES accounts, time INTEGER NOT NULL,
    heart_sent INTEGER NOT NULL DEFAULT 0, heart_received INTEGER NOT NULL DEFAULT 0,
    PRIMARY KEY (account, other), CHECK (account <> other)) STRICT, WITHOUT ROWID;
CREATE INDEX friends_of ON friends (other);

CREATE TABLE friend_requests (account INTEGER REFERENCES accounts, other INTEGER REFERENCES accounts, time INTEGER NOT NULL, expire INTEGER NOT NULL,
    PRIMARY KEY (account, other), CHECK (account <> other)) STRICT, WITHOUT ROWID;
CREATE INDEX friend_requests_to ON friend_requests (other);

-- How often an account has sent hearts on the day of "time".
CREATE TABLE heart_sends (account INTEGER PRIMARY KEY REFERENCES accounts, time INTEGER NOT NULL, count INTEGER NOT NULL) STRICT;

-- An id never comes back, for invitations name it.
CREATE TABLE guilds (id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, folded TEXT NOT NULL UNIQUE,
    leader INTEGER NOT NULL REFERENCES accounts, memo TEXT NOT NULL DEFAULT '', notice TEXT NOT NULL DEFAULT '',
    badge INTEGER NOT NULL DEFAULT 0, join_level INTEGER NOT NULL DEFAULT 0, join_type INTEGER NOT NULL DEFAULT 0,
    language INTEGER NOT NULL DEFAULT 0) STRICT;
CREATE INDEX guilds_led ON guilds (leader);

-- "time" is when a member joined, or an applicant asked to.
CREATE TABLE members (account INTEGER PRIMARY KEY REFERENCES accounts, guild INTEGER NOT NULL REFERENCES guilds ON DELETE CASCADE,
    is_applicant INTEGER NOT NULL, time INTEGER NOT NULL) STRICT;
CREATE INDEX members_of ON members (guild, is_applicant);

-- "helped" is who got the heart that a line tells of.
CREATE TABLE chat (id INTEGER PRIMARY KEY, guild INTEGER NOT NULL REFERENCES guilds ON DELETE CASCADE,
    account INTEGER NOT NULL REFERENCES accounts, type INTEGER NOT NULL, time INTEGER NOT NULL, text TEXT NOT NULL,
    helped INTEGER REFERENCES accounts) STRICT;
CREATE INDEX chat_of ON chat (guild);
CREATE TABLE heart_helps (line INTEGER REFERENCES chat ON DELETE CASCADE, helper INTEGER REFERENCES accounts,
    PRIMARY KEY (line, helper)) STRICT, WITHOUT ROWID;

-- A season is known by its end. What a boss has left follows from the damage done to it.
CREATE TABLE bosses (key INTEGER PRIMARY KEY AUTOINCREMENT, guild INTEGER NOT NULL REFERENCES guilds ON DELETE CASCADE,
    season INTEGER NOT NULL, kind INTEGER NOT NULL, summoner INTEGER REFERENCES accounts, UNIQUE (guild, season, kind)) STRICT;
CREATE TABLE damage (boss INTEGER REFERENCES bosses ON DELETE CASCADE, account INTEGER REFERENCES accounts,
    amount INTEGER NOT NULL, battles INTEGER NOT NULL, PRIMARY KEY (boss, account)) STRICT, WITHOUT ROWID;

-- All rankings. The owner is an account or a guild, and of equal points those come first that were reached first.
CREATE TABLE scores (board INTEGER, owner INTEGER, season INTEGER, points INTEGER NOT NULL, time INTEGER NOT NULL,
    PRIMARY KEY (board, owner, season)) STRICT, WITHOUT ROWID;
CREATE INDEX scores_ranked ON scores (board, season, points DESC, time, owner);

-- Up to when the computer players have done something that they do again and again, in a guild or, with 0, in the world.
CREATE TABLE routines (guild INTEGER, name TEXT, time INTEGER NOT NULL, PRIMARY KEY (guild, name)) STRICT, WITHOUT ROWID;
