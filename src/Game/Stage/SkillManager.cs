using Brambello.Game.Core;

namespace Brambello.Game.Stage;

// Not built yet.

/// <summary>The items that help in a stage.</summary>
public sealed class SkillManager : Singleton<SkillManager>
{
    /// <summary>Makes those of the stage that begins.</summary>
    public void CreateSkill() { }

    public void ClearSkill() { }
}
