-- One row. A store that has players already is number 1, as their saves assume; any other draws its id.
CREATE TABLE store (id INTEGER NOT NULL) STRICT;
INSERT INTO store SELECT iif(EXISTS (SELECT 1 FROM accounts), 1, 2 + abs(random() >> 12));
