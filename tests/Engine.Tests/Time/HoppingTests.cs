using Brambello.Engine.Animation;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;

namespace Brambello.Engine.Tests.Time;

public sealed class HoppingTests
{
    /// <summary>Mixes all that takes time: each part waits for what another one does.</summary>
    private sealed class Scene : Component
    {
        public Random Random = new(0);
        public readonly List<string> Log = [];
        private bool landed, struck;
        private Animator animator = null!;

        private double Any(double most) => most * (0.1 + 0.9 * Random.NextDouble());

        private void Note(string text) => Log.Add($"{Math.Round(SceneWorld.Clock.RealNow * 60)} {text}");

        protected internal override void OnCreate()
        {
            animator = Node.AddChild("piece").Add<Animator>();
            animator.Node.Add<Receiver>().Strike = () =>
            {
                Note("struck");
                struck = true;
            };
            animator.Asset = AnimatorReader.Read("""
                <animator>
                  <state name="Idle" loop="true" seconds="2" scale="1>1.1>1"/>
                  <state name="Kill" on="Kill" seconds="0.31" alpha="1>0" events="0.17 OnStrike"/>
                </animator>
                """, (_, message) => Assert.Fail(message));

            Start(Play());
            Start(Watch());
            SceneWorld.Calls.Every(this, Any(0.5), Any(1), () => Note("tick"));
        }

        private IEnumerator<Wait> Play()
        {
            for (int round = 0; round < 4; round++)
            {
                var fall = new Sequence(Node) { Curve = Curve.QuadIn };
                for (int step = 0; step < 5; step++)
                    fall.Insert(step * 0.112, Tween.Move(Node, new(0, -step, 0), 0.112, Curve.Linear).OnEnd(() => Note("cell")));
                fall.Append(() => landed = true);
                fall.Play();
                yield return Wait.Until(() => landed);
                landed = false;
                Note("landed");
                Tween.Path(Node, [new(100, 0, 0), new(100, 50, 0)], Any(0.9), point => Note($"point {point}"));
                yield return Any(0.8);
                animator.SetTrigger("Kill");
                SceneWorld.Clock.Scale = Any(1);
                yield return Wait.Until(() => animator.StateName == "Kill" && animator.StateTime >= 1);
                Note("played");
                SceneWorld.Clock.Scale = 1;
                ScaleTween.Begin(Node, 0.2f, new(round)).FinishedOnce = () => Note("scaled");
                yield return Wait.Real(Any(2));
            }

            Note("end");
        }

        private IEnumerator<Wait> Watch()
        {
            while (true)
            {
                yield return Wait.Until(() => struck);
                struck = false;
                Note("seen");
                yield return Wait.Frame;
                Note("a frame later");
            }
        }
    }

    private sealed class Receiver : Component
    {
        public Action Strike = null!;

        [Operation]
        public void OnStrike() => Strike();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(107)]
    [InlineData(182)]
    public void The_rules_see_the_same_frames_with_and_without_hops(int seed)
    {
        var (plain, plainFrames) = Play(seed, most: 1);
        var (hopped, hoppedFrames) = Play(seed, most: 60);
        Assert.Equal(plain, hopped);
        Assert.EndsWith("end", plain[^1]);
        Assert.Equal(4, plain.Count(static line => line.EndsWith("a frame later")));
        Assert.InRange(hoppedFrames, 1, plainFrames / 2);
    }

    private static (List<string> Log, int Frames) Play(int seed, int most)
    {
        using var run = new Run().Enter();
        var world = new SceneWorld();
        var scene = (Scene)world.AddRoot("scene").Add(new Scene { Random = new(seed) });
        var hopping = new Hopping(world);
        int frames = 0;
        while (frames < 2000 && (scene.Log.Count == 0 || !scene.Log[^1].EndsWith("end")))
        {
            hopping.Play(most);
            frames++;
        }

        return (scene.Log, frames);
    }
}
