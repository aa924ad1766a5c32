-- The network address that opened the link, kept while a new player from there counts as invited.
ALTER TABLE invitation_clicks ADD COLUMN address TEXT;
CREATE INDEX invitation_clicks_by_address ON invitation_clicks (address, time) WHERE address IS NOT NULL;
