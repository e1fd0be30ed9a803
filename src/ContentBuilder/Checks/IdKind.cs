using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Checks;

/// <summary>What tables and templates name by an id.</summary>
internal sealed record IdKind(string Name, Func<int, bool> Exists)
{
    public static readonly IdKind
        Item = new("item", GameTableManager.IsContainsData<ItemTable>),
        Text = new("text", static id => GameTableManager.GetText(id).Length > 0),
        Sound = new("sound", static id => GameTableManager.IsContainsData<SoundData>(id) || GameTableManager.IsContainsData<ResourceSoundData>(id)),
        Effect = new("effect", GameTableManager.IsContainsData<EffectTable>),
        Show = new("row in skill_directing.csv", GameTableManager.IsContainsData<SkillDirectingTable>),
        Shake = new("row in shake.csv", GameTableManager.IsContainsData<CameraShakeTable>),
        Piece = new("piece", GameTableManager.IsContainsData<BlockData>),
        Quest = new("quest", GameTableManager.IsContainsData<QuestBaseTable>),
        Draw = new("group in gacha.csv", static group => GameTableManager.Instance.GetGachaGroup(group) is not null);

    /// <summary>Null when there is something of this id.</summary>
    public string? FaultOf(int id) => Exists(id) ? null : $"There is no {Name} {id}.";
}
