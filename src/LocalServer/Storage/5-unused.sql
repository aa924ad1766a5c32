ALTER TABLE players DROP COLUMN push_token;
ALTER TABLE players DROP COLUMN crystals;
ALTER TABLE fighters DROP COLUMN is_rewarded;
