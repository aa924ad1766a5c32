-- Texts that were damaged without SQLite noticing. A single one that is no JSON would keep its whole chat or list from opening.
DELETE FROM items WHERE NOT json_valid(info);
UPDATE clans SET icon = '{"t":0,"id":0}' WHERE NOT json_valid(icon);
UPDATE players SET data = '{}' WHERE NOT json_valid(data);

-- What rests on lost rows: every clan has a leader and counts only those who are left, and nobody fights in a lost battle.
UPDATE members SET role = 3 WHERE player_id IN (
    SELECT player_id FROM (
        SELECT player_id, max(role) OVER clan AS highest, row_number() OVER (clan ORDER BY role DESC, joined, player_id) AS rank
        FROM members WHERE role > 0 WINDOW clan AS (PARTITION BY clan_id))
    WHERE rank = 1 AND highest < 3);
UPDATE members SET battle_id = -1 WHERE battle_id NOT IN (SELECT id FROM battles);
UPDATE clans SET (member_count, score) =
    (SELECT count(*), total(score) FROM members WHERE clan_id = clans.id AND role > 0);
UPDATE clans SET is_deleted = 1 WHERE member_count = 0;
DELETE FROM members WHERE clan_id IN (SELECT id FROM clans WHERE is_deleted);

-- New clans and messages are numbered from the highest there is. None must get the id of a lost one: the clan would have its
-- chat and its adverts, the message would be pinned or count as read.
UPDATE accounts SET exit = 3 WHERE exit_clan_id NOT IN (SELECT id FROM clans);
INSERT OR IGNORE INTO clans (id, created, is_deleted, icon)
    SELECT max(clan_id, sender_clan_id) AS highest, 0, 1, '{"t":0,"id":0}' FROM items WHERE highest > 0 ORDER BY highest DESC LIMIT 1;
UPDATE clans SET pinned_item = 0 WHERE pinned_item NOT IN (SELECT id FROM items);
UPDATE members SET last_read = min(last_read, (SELECT coalesce(max(id), 0) FROM items));
