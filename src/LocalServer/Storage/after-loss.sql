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
