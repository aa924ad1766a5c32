-- Times are Unix seconds, days are UTC days since 1970.

CREATE TABLE players (
    number       INTEGER PRIMARY KEY, -- the order of registration, which breaks ties
    id           TEXT NOT NULL UNIQUE,
    private_key  TEXT NOT NULL,
    registered   INTEGER NOT NULL,
    nick         TEXT NOT NULL DEFAULT '',
    icon         TEXT NOT NULL DEFAULT '',
    country      TEXT NOT NULL DEFAULT '',
    push_token   TEXT NOT NULL DEFAULT '',
    crystals     REAL NOT NULL DEFAULT 0,
    score        REAL NOT NULL DEFAULT 0,
    weekly_score REAL NOT NULL DEFAULT 0,
    daily_score  REAL NOT NULL DEFAULT 0,
    updated_day  INTEGER NOT NULL DEFAULT 0,
    data         TEXT NOT NULL DEFAULT '{}'
);
CREATE INDEX players_all_time ON players (score DESC);
CREATE INDEX players_all_time_local ON players (country, score DESC);
CREATE INDEX players_weekly ON players (weekly_score DESC);
CREATE INDEX players_weekly_local ON players (country, weekly_score DESC);
CREATE INDEX players_daily ON players (updated_day, daily_score DESC);
CREATE INDEX players_daily_local ON players (updated_day, country, daily_score DESC);
CREATE INDEX players_weekly_expiry ON players (updated_day) WHERE weekly_score > 0;

CREATE TABLE social_accounts (
    player_id TEXT NOT NULL REFERENCES players (id),
    network   TEXT NOT NULL,
    social_id TEXT NOT NULL,
    PRIMARY KEY (player_id, network, social_id)
) WITHOUT ROWID;
CREATE INDEX social_accounts_by_id ON social_accounts (network, social_id);

CREATE TABLE file_sets (version INTEGER PRIMARY KEY, digest TEXT NOT NULL);

CREATE TABLE used_codes (code TEXT NOT NULL, device_id TEXT NOT NULL, PRIMARY KEY (code, device_id)) WITHOUT ROWID;

CREATE TABLE agreements (signer TEXT PRIMARY KEY, country TEXT NOT NULL, time INTEGER NOT NULL) WITHOUT ROWID;

CREATE TABLE invitations (player_id TEXT PRIMARY KEY REFERENCES players (id), token TEXT NOT NULL UNIQUE) WITHOUT ROWID;

CREATE TABLE invitation_clicks (player_id TEXT NOT NULL REFERENCES players (id), time INTEGER NOT NULL);
CREATE INDEX invitation_clicks_by_player ON invitation_clicks (player_id, time);

CREATE TABLE installations (
    id           INTEGER PRIMARY KEY,
    player_id    TEXT NOT NULL REFERENCES players (id),
    installer_id TEXT NOT NULL UNIQUE,
    time         INTEGER NOT NULL,
    is_rewarded  INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX installations_by_player ON installations (player_id);

CREATE TABLE saves (
    package TEXT NOT NULL,
    name    TEXT NOT NULL,
    archive BLOB NOT NULL,
    time    INTEGER NOT NULL,
    PRIMARY KEY (package, name)
);
