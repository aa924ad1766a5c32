CREATE TABLE clans (
    id               INTEGER PRIMARY KEY,
    tag              TEXT NOT NULL DEFAULT '',
    created          INTEGER NOT NULL,
    is_deleted       INTEGER NOT NULL DEFAULT 0,
    title            TEXT NOT NULL DEFAULT '',
    search_title     TEXT NOT NULL DEFAULT '', -- in lower case, to which SQLite can only convert ASCII
    description      TEXT NOT NULL DEFAULT '',
    icon             TEXT NOT NULL DEFAULT '',
    country          TEXT NOT NULL DEFAULT '',
    is_public        INTEGER NOT NULL DEFAULT 1,
    join_requirement REAL NOT NULL DEFAULT 0,
    member_count     INTEGER NOT NULL DEFAULT 0,
    score            REAL NOT NULL DEFAULT 0,
    daily_gain       REAL NOT NULL DEFAULT 0,
    weekly_gain      REAL NOT NULL DEFAULT 0,
    old_place        INTEGER NOT NULL DEFAULT 0,
    pinned_item      INTEGER NOT NULL DEFAULT 0,
    spheres          INTEGER NOT NULL DEFAULT 0,
    battles_won      INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX clans_by_score ON clans (is_deleted, score DESC);
CREATE INDEX clans_by_country ON clans (is_deleted, country, score DESC);
CREATE INDEX clans_by_daily_gain ON clans (is_deleted, daily_gain DESC);
CREATE INDEX clans_by_weekly_gain ON clans (is_deleted, weekly_gain DESC);

-- Of two clans with the same score the older is ahead.
CREATE VIEW clan_records AS SELECT own.*,
    iif(own.is_deleted, 0,
        (SELECT count(*) FROM clans WHERE is_deleted = 0 AND score > own.score)
        + (SELECT count(*) FROM clans WHERE is_deleted = 0 AND score = own.score AND id <= own.id)) AS place,
    iif(own.is_deleted, 0,
        (SELECT count(*) FROM clans WHERE is_deleted = 0 AND country = own.country AND score > own.score)
        + (SELECT count(*) FROM clans WHERE is_deleted = 0 AND country = own.country AND score = own.score AND id <= own.id))
        AS local_place,
    (SELECT json_group_array(json_object('perk_id', perk_id, 'level', level)) FROM perks WHERE clan_id = own.id) AS perks
FROM clans AS own;

CREATE TABLE perks (
    clan_id INTEGER NOT NULL REFERENCES clans,
    perk_id INTEGER NOT NULL,
    level   INTEGER NOT NULL,
    PRIMARY KEY (clan_id, perk_id)
) WITHOUT ROWID;

CREATE TABLE clan_badges (
    clan_id  INTEGER NOT NULL REFERENCES clans,
    badge_id TEXT NOT NULL,
    level    INTEGER NOT NULL,
    PRIMARY KEY (clan_id, badge_id)
) WITHOUT ROWID;

CREATE TABLE player_badges (
    player_id TEXT NOT NULL REFERENCES players (id),
    badge_id  TEXT NOT NULL,
    level     INTEGER NOT NULL,
    PRIMARY KEY (player_id, badge_id)
) WITHOUT ROWID;

-- Includes applicants, so the key limits a player to one clan or one application.
CREATE TABLE members (
    player_id   TEXT PRIMARY KEY REFERENCES players (id),
    clan_id     INTEGER NOT NULL REFERENCES clans,
    role        INTEGER NOT NULL,
    joined      INTEGER NOT NULL,
    last_online INTEGER NOT NULL,
    score       REAL NOT NULL,
    spheres     INTEGER NOT NULL DEFAULT 0,
    last_read   INTEGER NOT NULL DEFAULT 0,
    gift_count  INTEGER NOT NULL DEFAULT 0,
    given       INTEGER NOT NULL DEFAULT 0,
    requested   INTEGER NOT NULL DEFAULT 0,
    battle_id   INTEGER NOT NULL DEFAULT -1
) WITHOUT ROWID;
CREATE INDEX members_by_clan ON members (clan_id, role);

-- What the server remembers of a player beyond a membership.
CREATE TABLE accounts (
    player_id           TEXT PRIMARY KEY REFERENCES players (id),
    accepts_pushes      INTEGER NOT NULL,
    exit                INTEGER NOT NULL,
    exit_clan_id        INTEGER NOT NULL,
    removed_by          TEXT NOT NULL,
    kick_day            INTEGER NOT NULL,
    kicks               INTEGER NOT NULL,
    next_global_message INTEGER NOT NULL,
    next_request        INTEGER NOT NULL
) WITHOUT ROWID;

-- Clan chats and the global chat share one range of ids, since a client remembers one "last seen" for all of them.
CREATE TABLE items (
    id             INTEGER PRIMARY KEY,
    clan_id        INTEGER NOT NULL, -- 0 is the global chat
    player_id      TEXT NOT NULL,
    date           INTEGER NOT NULL,
    type           INTEGER NOT NULL,
    info           TEXT NOT NULL,
    country        TEXT NOT NULL DEFAULT '',
    sender_clan_id INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX items_by_clan ON items (clan_id);
CREATE INDEX items_by_country ON items (clan_id, country) WHERE clan_id = 0;

CREATE TABLE requests (
    id            INTEGER PRIMARY KEY,
    clan_id       INTEGER NOT NULL REFERENCES clans,
    player_id     TEXT NOT NULL REFERENCES players (id),
    resource_type INTEGER NOT NULL,
    resource_id   INTEGER NOT NULL,
    value         REAL NOT NULL,
    collected     REAL NOT NULL DEFAULT 0,
    created       INTEGER NOT NULL,
    expires       INTEGER NOT NULL
);
CREATE INDEX requests_by_clan ON requests (clan_id, expires);
CREATE INDEX requests_by_player ON requests (player_id);

CREATE TABLE donations (
    id         INTEGER PRIMARY KEY,
    request_id INTEGER NOT NULL REFERENCES requests,
    player_id  TEXT NOT NULL REFERENCES players (id),
    value      REAL NOT NULL,
    is_grabbed INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX donations_by_request ON donations (request_id);

CREATE TABLE battles (
    id         INTEGER PRIMARY KEY,
    starts     INTEGER NOT NULL,
    ends       INTEGER NOT NULL,
    is_decided INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX undecided_battles ON battles (ends) WHERE is_decided = 0;

CREATE TABLE battle_clans (
    battle_id INTEGER NOT NULL REFERENCES battles,
    clan_id   INTEGER NOT NULL REFERENCES clans,
    score     REAL NOT NULL DEFAULT 0,
    updated   INTEGER NOT NULL,
    PRIMARY KEY (battle_id, clan_id)
) WITHOUT ROWID;
CREATE INDEX battles_by_clan ON battle_clans (clan_id);

-- Separate from the members, so that nobody moves up into the prizes when somebody leaves the clan.
CREATE TABLE fighters (
    battle_id   INTEGER NOT NULL REFERENCES battles,
    player_id   TEXT NOT NULL,
    clan_id     INTEGER NOT NULL,
    start_score REAL NOT NULL,
    score       REAL NOT NULL DEFAULT 0,
    is_rewarded INTEGER NOT NULL DEFAULT 0,
    PRIMARY KEY (battle_id, player_id)
) WITHOUT ROWID;

CREATE VIEW member_records AS SELECT members.*,
    coalesce(accepts_pushes, 0) AS accepts_pushes,
    coalesce(fighters.start_score, 0.0) AS battle_start_score,
    coalesce(fighters.score, 0.0) AS battle_score
FROM members LEFT JOIN accounts USING (player_id) LEFT JOIN fighters USING (battle_id, player_id);

-- A single row, added by the first clans command: the last day and battle that were dealt with.
CREATE TABLE calendar (day INTEGER NOT NULL, battle_start INTEGER NOT NULL);

CREATE TABLE sample_clans (clan_id INTEGER PRIMARY KEY REFERENCES clans);
CREATE TABLE sample_players (player_id TEXT PRIMARY KEY REFERENCES players (id)) WITHOUT ROWID;
