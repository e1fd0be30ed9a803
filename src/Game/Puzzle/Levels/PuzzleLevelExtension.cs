using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Levels;

/// <summary>A cell as a level editor lists it. The game doesn't use it yet.</summary>
public struct LevelSpawnerData
{
    public bool iconCheck;
    public int tileIndex;
}

public static class PuzzleLevelExtension
{
    public static bool IsEqual(this Level? level, int id) => level is not null && level.id == id;

    public static bool IsRandomTileColor(this LevelTile? tile) => tile is ColorTile { color: BlockColor.Random };

    /// <summary>Whether both have the same colour, which is not Random.</summary>
    public static bool IsEqualTileColor(this LevelTile? to, LevelTile? from) =>
        to is ColorTile { color: not BlockColor.Random } a && from is ColorTile b && a.color == b.color;

    public static bool Contains(this List<LevelSpawnerData> list, int tileIndex) => list.Find(tileIndex) >= 0;

    public static void AddIfNotContains(this List<LevelSpawnerData> list, LevelSpawnerData value)
    {
        if (!list.Contains(value.tileIndex))
            list.Add(value);
    }

    public static bool Remove(this List<LevelSpawnerData> list, int tileIndex)
    {
        int i = list.Find(tileIndex);
        if (i >= 0)
            list.RemoveAt(i);
        return i >= 0;
    }

    /// <summary>Returns the index of the cell's entry, -1 when there is none.</summary>
    public static int Find(this List<LevelSpawnerData> list, int tileIndex) => list.FindIndex(data => data.tileIndex == tileIndex);
}
