using System.Text;
using Brambello.Engine.Assets;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Tests.Scenes;

public sealed class SceneLoaderTests : WorldTest
{
    public sealed class Seen : Component
    {
        /// <summary>The roots that stood when it was created.</summary>
        public List<string> Roots { get; } = [];

        protected internal override void OnCreate()
        {
            foreach (var root in SceneWorld.Roots)
                Roots.Add(root.Name);
        }
    }

    private readonly string file = Path.GetTempFileName();
    private readonly Archive archive;

    public SceneLoaderTests()
    {
        var writer = new ArchiveWriter();
        writer.Add("scenes/Lobby.prefab", AssetKind.Template, Encoding.UTF8.GetBytes("""
            <scene><group name="root"><group name="below"/></group><group name="game"><Seen/></group></scene>
            """));
        writer.Save(file);
        SceneWorld.Assets.Open(archive = Archive.Open(file));
        SceneWorld.Builder.Classes = new(typeof(SceneWorld).Assembly, typeof(Seen).Assembly);
    }

    public override void Dispose()
    {
        archive.Dispose();
        File.Delete(file);
        base.Dispose();
    }

    [Fact]
    public void A_scene_takes_the_place_of_all_that_is_not_marked()
    {
        var old = SceneWorld.AddRoot("old");
        SceneWorld.AddRoot("kept").SurvivesSceneLoad = true;
        var load = SceneWorld.Scenes.Load("Lobby");
        Assert.False(load.IsDone || old.Destroyed);
        Frames(1);
        Assert.True(load.IsDone && old.Destroyed);
        Assert.Equal(["kept", "root", "game"], SceneWorld.Find<Seen>()!.Roots);
        Assert.NotNull(SceneWorld.Find("root/below"));
    }

    [Fact]
    public void An_unknown_scene_changes_nothing()
    {
        var old = SceneWorld.AddRoot("old");
        var load = SceneWorld.Scenes.Load("Nowhere");
        Frames(1);
        Assert.True(load.IsDone && !old.Destroyed);
    }
}
