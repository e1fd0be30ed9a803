-- Up to 1.1.4, a guild whose leader deleted the account could go to a computer player, who keeps it for good. People get it back.
-- The computer players' own leaders count as members since 0.
UPDATE guilds SET leader = heir.account
FROM (SELECT guild, account, min(time) FROM members WHERE account >= 1000 AND NOT is_applicant GROUP BY guild) heir
WHERE heir.guild = guilds.id AND leader IN (SELECT account FROM members WHERE account < 1000 AND time > 0);
