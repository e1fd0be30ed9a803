namespace Brambello.Game.Core.Packing;

/// <summary>A record that is saved or sent: a map from its members' names to their values.</summary>
public interface IPacked
{
    /// <summary>
    /// Names every member once, in order: <c>p.Value(ref itemId)</c>. The same lines write and read. A derived record calls its base first.
    /// </summary>
    void Pack(ref Packer p);
}
