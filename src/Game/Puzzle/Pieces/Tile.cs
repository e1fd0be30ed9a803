using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>
/// A piece of the board. It comes out of a pool, is in service from <see cref="Create"/> to <see cref="Destroy"/> or <see cref="Reset"/>,
/// and goes back. Its row of the block table says what it can do; its class, which the template of the row names, says how.
/// </summary>
public abstract partial class Tile : Component
{
    /// <summary>Removes all listeners that <see cref="Listen"/> has added.</summary>
    private Action? stopListening;

    /// <summary>The row of the block table that it is in service as.</summary>
    public BlockData TileData;

    public int mX { get; private set; }
    public int mY { get; private set; }
    public TileFlags mFlags { get; private set; }
    public int BlockID { get; private set; }

    /// <summary>The family that goals count.</summary>
    public int BaseID { get; private set; }

    /// <summary>The cell group, or for trains the rail group; 0 for none.</summary>
    public int GroupID { get; private set; }

    protected virtual bool CanJoinGroup => false;

    public int RefID { get; private set; }
    public TileLayer LayerType { get; private set; } = TileLayer.Center;

    /// <summary>The board that it stands on: set from its first <see cref="Create"/>.</summary>
    public PuzzleBoard Board { get; private set; } = null!;

    /// <summary>Rises with each <see cref="Create"/>: see <see cref="TileUse"/>.</summary>
    public int UseCount { get; private set; }

    protected TileCache? mTileCache { get; set; }

    /// <summary>The block that a rainbow takes for this one.</summary>
    public virtual int MatchBlockID => BlockID;

    /// <summary>
    /// Returns all pieces that this explosion hits, among them itself if it is hit. This may change the piece, so never call it for a preview.
    /// </summary>
    /// <param name="isHandleMatches">Whether it explodes as a part of a match.</param>
    public abstract List<Tile> Explode(bool isHandleMatches);

    /// <summary>The same over several frames, for pieces whose <see cref="IsExplodeRoutine"/> is true: fills the list and ends.</summary>
    public abstract IEnumerator<Wait> Explode(bool isHandleMatches, List<Tile> explodeTiles);

    public virtual bool IsExplodeRoutine() => false;

    /// <summary>Counts the destroyed piece for the goals.</summary>
    public abstract void UpdateGameState(GameState state);

    /// <summary>Puts it into service.</summary>
    public void Create(PuzzleBoard board, int x, int y, int index, int group, int shield)
    {
        (Board, mX, mY, GroupID, CurrentShield) = (board, x, y, CanJoinGroup ? group : 0, shield);
        mBoosterDamageEffctIndex = 0;
        mFlags = TileFlags.Spawned | TileFlags.Visible;
        UseCount++;
        MoveSequenceKill(complete: false);

        Animator ??= Node.GetBelow<Animator>();
        ShieldText ??= Node.GetBelow<TileTextRenderer>();
        Node.Rotation = Quaternion.Identity;

        SetBlockData(index);
        SetSprites();
        if (Sprites.Length > 0)
            SetSorting(GetLayerSortingOrder());
        ShieldText?.InitShield(Sprite, ShownShield, addOrder: false, maxShield: 0);

        EnterService();
        if (mTileCache is null)
            CreateCache();
    }

    /// <summary>
    /// Called when the piece stands on the board with its row. A derived class calls the base first and then resets its own state.
    /// <see cref="LeaveService"/> is the counterpart.
    /// </summary>
    protected virtual void EnterService() { }

    /// <summary>Destroys the piece: it leaves the board and returns to its pool.</summary>
    public void Destroy(bool isExplosion, bool isScore)
    {
        if (IsDestroyed())
            return;

        BeforeDestroy(isExplosion);
        var (x, y) = (mX, mY);
        Board.GetEvent<DestroyTileEvent>()?.Raise(this);
        mFlags = mFlags & ~TileFlags.InService | TileFlags.Destructable;
        SendStageScore(isScore);
        LeaveService();
        if (isExplosion && IsCollectCheck())
            Board.CurrentPuzzleScreen?.SetGoalElement(this);
        if (Node.IsPoolObject())
            PlayAnimation(BlockAnimType.Reset);
        Board.RemoveTile(LayerType, this);
        if (isExplosion)
            Board.CheckEmptyTileCounting(x, y);
        Node.ReturnOrDestroy();
    }

    /// <summary>Takes it back quietly when a board is cleared or a piece is exchanged for another: no event, score or goal.</summary>
    public void Reset()
    {
        if (IsDestroyed())
            return;

        StopAll();
        mFlags &= ~TileFlags.InService;
        if (TileData.destructCheck == 1)
            mFlags |= TileFlags.Destructable;
        PlayAnimation(BlockAnimType.Reset);
        LeaveService();
        Node.ReturnOrDestroy();
    }

    /// <summary>Called only when the piece is destroyed, not when it is taken back. A derived class calls the base last.</summary>
    protected virtual void BeforeDestroy(bool isExplosion) { }

    /// <summary>Listens to an event of the board as long as the piece is in service.</summary>
    protected void Listen<T>(BoardEvent<T>? happening, Action<T> listener)
    {
        happening?.Add(listener);
        stopListening += () => happening?.Remove(listener);
    }

    /// <summary>Called when the piece is destroyed or taken back. A derived class releases what it holds, and calls the base.</summary>
    protected virtual void LeaveService()
    {
        stopListening?.Invoke();
        stopListening = null;
        RemoveEffects();
        MoveSequenceKill(complete: false);
        SceneWorld.Tweens.Kill(Node); // else it goes on moving the object in its next use
        ExplodeUnlocked();
        mTileCache = null;
    }

    /// <summary>Takes over a row of the block table. Returns false, with nothing changed, when there is no such row.</summary>
    public virtual bool SetBlockData(int index)
    {
        if (!GameTableManager.Instance.FindData(index, out BlockData row))
            return false;

        TileData = row;
        BlockID = index;
        BaseID = row.baseID;
        RefID = row.refID;
        LayerType = row.layer;
        if (TileData.destructCheck == 1)
            AddFlag(TileFlags.Destructable);
        else
            RemoveFlag(TileFlags.Destructable);
        return true;
    }

    /// <summary>Puts it into service as it was saved. A derived class calls the base first and then takes what its own record adds.</summary>
    public virtual void CreateFromCache(PuzzleBoard board, TileCache cache)
    {
        mTileCache = cache;
        Create(board, cache.x, cache.y, cache.index, cache.group, cache.shield);
    }

    /// <summary>Makes the record in which it is saved.</summary>
    public virtual void CreateCache() => mTileCache = Filled(new TileCache());

    public TileCache? GetCache() => mTileCache;

    protected T Filled<T>(T cache) where T : TileCache
    {
        cache.Update(this);
        return cache;
    }

    public bool HasFlag(TileFlags flag) => (mFlags & flag) != 0;

    public void AddFlag(TileFlags flag) => mFlags |= flag;

    public void RemoveFlag(TileFlags flag) => mFlags &= ~flag;

    public void RemoveAllFlags() => mFlags = TileFlags.Default;

    /// <summary>Whether it has left the board, whatever its object does now.</summary>
    public bool IsDestroyed() => !HasFlag(TileFlags.Spawned);

    public virtual bool IsAvailable() => HasFlag(TileFlags.Spawned) && !HasFlag(TileFlags.Exploding);

    public int GetCoord() => mX + mY * (Board.CurrentLevel?.width ?? 0);

    public int Distance(int x, int y) => Math.Abs(mX - x) + Math.Abs(mY - y);

    public bool EqualCoord(int x, int y) => x == mX && y == mY;

    /// <summary>The grid calls it when it gives the piece a cell.</summary>
    public void SetCoordinate(int x, int y) => (mX, mY) = (x, y);

    public bool IsGroupTile() => GroupID != 0;

    public void ResetGroupID() => GroupID = 0;

    /// <summary>A group piece that is worn down leaves its group; the last one takes all of them along.</summary>
    public void RemoveGroup()
    {
        if (GroupID == 0 || !IsFinalTransition())
            return;

        if (HasFlag(TileFlags.GroupMember))
            Board.RemoveGroupTileMember(this);
        else
            OnDamage(BlockAnchor.Center);
    }

    protected override void OnEnable() => Straighten();

    protected override void OnDisable() => Straighten();

    private void Straighten()
    {
        Node.LocalScale = Vector3.One;
        Node.LocalRotation = Quaternion.Identity;
    }
}

/// <summary>A piece in its present use. Its object may be reused at once, so code that keeps a piece over a wait has to keep this instead.</summary>
public readonly struct TileUse(Tile tile)
{
    private readonly int count = tile.UseCount;

    /// <summary>The piece, or null when it has left the board since.</summary>
    public Tile? Tile => tile is { Destroyed: false } && !tile.IsDestroyed() && tile.UseCount == count ? tile : null;
}
