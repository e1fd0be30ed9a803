using Brambello.Game.Core;

namespace Brambello.Game.Stage;

/// <summary>The items that help in a stage.</summary>
public sealed class SkillManager : Singleton<SkillManager>
{
    public void ClearSkill() { }
}
