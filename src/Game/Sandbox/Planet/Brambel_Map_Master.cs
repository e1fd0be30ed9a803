using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Sandbox.Planet;

/// <summary>The map's entry for one ground. It stands on the ground's object, which is hidden while the ground is closed.</summary>
public sealed class Brambel_Maps : Component
{
    public Node _brambel_Grounds = null!;
    public Brambel_Map_Ground? _brambel_mGround;
    public Brambel_Map_Object[] _brambl_MapObjects = [];

    /// <summary>The steps of all its objects.</summary>
    public int _sLevel;
    public bool _sGround_Opend;
}

/// <summary>The planet. One number says how many steps are open; they fill it ground by ground and object by object.</summary>
public sealed class Brambel_Map_Master : Component
{
    public int _mLevel;
    public Brambel_Maps[] _sMaps = [];
    public Color _colAmbient = new(0.392f, 0.392f, 0.392f);

    /// <summary>The effect that plays where a step opens.</summary>
    public Node? _mOpenVFX;

    public int _maxMapLevel { get; private set; }

    public void SumMaxLevel()
    {
        _maxMapLevel = 0;
        foreach (var ground in _sMaps)
        {
            foreach (var thing in ground._brambl_MapObjects)
                thing.MapMaxLevelCount();
            ground._sLevel = ground._brambl_MapObjects.Sum(static thing => thing._mMaxOpenLevel);
            _maxMapLevel += ground._sLevel;
        }
    }

    public void MapScriptConnect()
    {
        foreach (var ground in _sMaps)
        {
            ground._brambel_mGround = ground._brambel_Grounds.Get<Brambel_Map_Ground>();
            if (ground._brambel_mGround is null)
                Log.Warning($"Not Connected (Brambel_Map_Ground) : {ground._brambel_Grounds.Name}");
        }
    }

    /// <summary>Shows the level at once. The first ground is always open, and every other one from its first step on.</summary>
    public void MapLevelSetup()
    {
        ClampLevel();
        int _opendMapLevel = _mLevel;
        foreach (var ground in _sMaps)
        {
            if (_mLevel == 0)
            {
                ground._brambel_mGround?._openAniPlay = false;
                ground._brambel_Grounds.Active = false;
            }

            ground._sGround_Opend = _opendMapLevel > 0 || ground == _sMaps[0];
            ground._brambel_Grounds.Active = ground._sGround_Opend;
            foreach (var thing in ground._brambl_MapObjects)
            {
                thing._mObjOpenLevel = Math.Min(thing._mMaxOpenLevel, _opendMapLevel);
                _opendMapLevel -= thing._mObjOpenLevel;
                thing.MapObjectOpenSetup();
            }
        }
    }

    public void MapLevelUp()
    {
        ClampLevel();
        if (_mLevel == _maxMapLevel)
            return;
        _mLevel++;
        sLevelSummery();
    }

    public void MapLevelDown()
    {
        _mLevel--;
        MapLevelSetup();
    }

    /// <summary>Opens the step that the level has just reached, with its effect.</summary>
    public void sLevelSummery()
    {
        int left = _mLevel;
        foreach (var ground in _sMaps)
            foreach (var thing in ground._brambl_MapObjects)
            {
                if (left <= 0)
                    return;

                left -= thing._mMaxOpenLevel;
                if (left > 0)
                    continue;
                ground._brambel_Grounds.Active = true;
                ObjOpenVFX(thing.MapOpenAdd());
            }
    }

    public void ObjOpenVFX(Vector3 position)
    {
        _mOpenVFX?.Active = false;
        _mOpenVFX?.Position = position;
        _mOpenVFX?.Active = true;
        BrambelAssets.Instance.EventPosition = position;
    }

    /// <summary>Opens the first closed ground with its animation, if the level has come that far.</summary>
    public void MapGroundSetup()
    {
        int left = _mLevel;
        foreach (var ground in _sMaps)
        {
            if (!ground._sGround_Opend && left >= 0)
            {
                ground._sGround_Opend = true;
                ground._brambel_mGround?._openAniPlay = true;
                ground._brambel_mGround?._groundObj.Active = false;
                ground._brambel_Grounds.Active = true;
                return;
            }

            left -= ground._sLevel;
        }
    }

    protected override void OnCreate()
    {
        SumMaxLevel();
        _mOpenVFX?.Active = false;
        MapScriptConnect();
    }

    protected override void OnFirstFrame()
    {
        MapLevelSetup();
        SceneWorld.Painter.Sun?.Ambient = _colAmbient;
    }

    private void ClampLevel()
    {
        if (_mLevel > _maxMapLevel)
            SumMaxLevel();
        _mLevel = Math.Clamp(_mLevel, 0, _maxMapLevel);
    }
}
