-- Responses to commands with an id, for clients that missed theirs and ask again.
CREATE TABLE answers (command_id TEXT PRIMARY KEY, body BLOB NOT NULL, time INTEGER NOT NULL) WITHOUT ROWID;
CREATE INDEX answers_by_time ON answers (time);
