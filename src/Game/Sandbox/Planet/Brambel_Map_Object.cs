using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.Sandbox.Planet;

/// <summary>Something on a ground that grows point by point. Step 0 shows nothing, step 1 the first two points, and each further step one more.</summary>
public sealed class Brambel_Map_Object : Component
{
    public List<Node> _mListObjPoint = [];

    /// <summary>The open step.</summary>
    public int _mObjOpenLevel;

    /// <summary>The height at which a point waits until it opens.</summary>
    public float _hideYDepth = -10;

    public int _mMaxOpenLevel { get; private set; }

    public bool _mGroundFinished { get; private set; }

    public void MapMaxLevelCount()
    {
        if (_mListObjPoint.Count > 0)
            _mMaxOpenLevel = _mListObjPoint.Count - 1;
    }

    public void MapObjectOpenSetup()
    {
        if (_mListObjPoint.Count == 0)
            return;

        _mObjOpenLevel = Math.Clamp(_mObjOpenLevel, 0, _mListObjPoint.Count - 1);
        _mGroundFinished = _mObjOpenLevel == _mListObjPoint.Count - 1;
        for (int i = 0; i < _mListObjPoint.Count; i++)
        {
            var point = _mListObjPoint[i];
            point.LocalPosition = point.LocalPosition with { Y = i <= _mObjOpenLevel ? 0 : _hideYDepth };
            point.Active = i <= _mObjOpenLevel && _mObjOpenLevel > 0;
        }
    }

    /// <summary>Opens the next point, if there is one, and returns where the newest point lies.</summary>
    public Vector3 MapOpenAdd()
    {
        if (_mListObjPoint.Count == 0)
            return Node.Position;

        _mObjOpenLevel++;
        MapObjectOpenSetup();
        return _mListObjPoint[_mObjOpenLevel].Position;
    }

    /// <summary>Closes the newest point. From step 0 it goes to -1.</summary>
    public void MapOpenDelete()
    {
        int step = Math.Clamp(_mObjOpenLevel, 0, _mMaxOpenLevel) - 1;
        _mObjOpenLevel = step;
        MapObjectOpenSetup();
        _mObjOpenLevel = step;
        _mGroundFinished = false;
    }

    /// <summary>Takes every object below this one as a point, except the first, and opens them all.</summary>
    [Operation]
    public void AutoDetectObj()
    {
        _mListObjPoint = [.. Descendants(Node).Skip(1)];
        _mObjOpenLevel = _mListObjPoint.Count - 1;
    }

    protected override void OnCreate()
    {
        MapMaxLevelCount();
        MapObjectOpenSetup();
    }

    private static IEnumerable<Node> Descendants(Node parent) =>
        Enumerable.Range(0, parent.ChildCount).Select(parent.ChildAt).SelectMany(static child => Descendants(child).Prepend(child));
}
