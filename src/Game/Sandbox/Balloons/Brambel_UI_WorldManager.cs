using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Game.Sandbox.Balloons;

/// <summary>Keeps the pools of balloons and of dung, and puts them where the animals ask for them.</summary>
public sealed class Brambel_UI_WorldManager : Component
{
    /// <summary>A trim leaves this many balloons beyond the minimum.</summary>
    private const int SpareBalloons = 3;
    private const float FirstTrimSeconds = 0.5f;

    private static readonly Vector3 OffStage = new(-200, 0, 0);

    public Node? _balloonTransform, _dungTransform;

    /// <summary>The templates of a balloon and of a dung.</summary>
    public string? _animalBalloons, _animalDungs;
    public int _balloonMinimum = 5, _maxDungCount = 10;

    /// <summary>The height of a balloon over its animal's feet.</summary>
    public float _bHight = 2;

    /// <summary>Seconds between two trims of the balloons, and until a dung appears.</summary>
    public float _autoBalloonDestroy = 100, _dungSpawnTime = 9;

    public List<Node> _useAnimalBalloons { get; } = [];

    public List<Node> _useAnimalDungs { get; } = [];

    public void BallonSetup() => Refill(_useAnimalBalloons, _animalBalloons, _balloonTransform ??= AddRoot("_balloonRoot"), _balloonMinimum);

    public void DungSetup() => Refill(_useAnimalDungs, _animalDungs, _dungTransform ??= AddRoot("_dungRoot"), _maxDungCount);

    /// <summary>The balloon stays where the animal is now. The pool grows before its last two are needed.</summary>
    public void SetWorldBalloon(Node animal, Brambel_Animal_Emotion emotion)
    {
        if (_animalBalloons is null)
        {
            Log.Warning("_animalBalloons 오브젝트가 없습니다!");
            return;
        }

        var free = _useAnimalBalloons.SkipLast(2).FirstOrDefault(static balloon => !balloon.Active)
            ?? Grow(_useAnimalBalloons, _animalBalloons, _balloonTransform);
        if (free?.Get<Brambel_UI_AnimalBalloon>() is not { } chosen)
            return;

        free.Position = animal.Position + _bHight * Vector3.UnitY;
        free.Active = true;
        chosen.SetBalloonIcon(emotion);
        chosen._targetAnimal = animal;
    }

    public void AutoDeleteList()
    {
        for (int i = _useAnimalBalloons.Count - 2; i >= _balloonMinimum + SpareBalloons; i--)
        {
            if (_useAnimalBalloons[i].Active)
                continue;
            _useAnimalBalloons[i].Destroy();
            _useAnimalBalloons.RemoveAt(i);
        }
    }

    public void SetWorldDung(Node animal) => Start(DungMakeWorld(animal.Position));

    protected override void OnCreate()
    {
        BallonSetup();
        DungSetup();
    }

    protected override void OnEnable() => SceneWorld.Calls.Every(this, FirstTrimSeconds, _autoBalloonDestroy, AutoDeleteList);

    protected override void OnDisable() => SceneWorld.Calls.Cancel(this);

    /// <summary>When all dung lies about, the last one is moved.</summary>
    private IEnumerator<Wait> DungMakeWorld(Vector3 position)
    {
        yield return Wait.Physics;
        yield return _dungSpawnTime;
        var dung = _useAnimalDungs.Find(static dung => !dung.Active) ?? _useAnimalDungs.LastOrDefault();
        dung?.Position = position;
        dung?.Active = true;
    }

    private Node AddRoot(string name)
    {
        var root = Node.AddChild(name);
        root.Position = Vector3.Zero;
        return root;
    }

    private void Refill(List<Node> pool, string? template, Node parent, int count)
    {
        if (template is null)
            return;

        foreach (var old in pool)
            old.Destroy();
        pool.Clear();
        for (int i = 0; i < count; i++)
            Grow(pool, template, parent);
    }

    private Node? Grow(List<Node> pool, string template, Node? parent)
    {
        if (SceneWorld.Builder.Build(template, parent) is not { } made)
            return null;

        made.Active = false;
        made.Position = OffStage;
        pool.Add(made);
        return made;
    }
}
