using Brambello.Game.Ui;

namespace Brambello.Game.Social.Raids;

/// <summary>Explains the raid. All of it stands in its template.</summary>
[GallerySample]
public sealed class UIGuildRaidRulePopup : UIBasePopup;
