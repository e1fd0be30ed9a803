-- Two letters, which other players see in the rankings.
ALTER TABLE accounts ADD COLUMN country TEXT NOT NULL DEFAULT '';
