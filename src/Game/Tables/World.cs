using System.Numerics;

namespace Brambello.Game.Tables;

public enum NaviType { NONE = -1, COMPLETE, LAND_BUY, DECO_BUY, ACTOR_BUY }

/// <summary>A theme of the world. Theme ids are multiples of 10000.</summary>
public struct WorldTable
{
    public short sort, show, stageLimit;
    public int index, name, themeLimit, sound, naviStartId;
    public Vector3 cameraSize, cameraCenter, camPosition;
    public int moneyType, price;
    public string path, cloudpath, fxLand, fxWater, icon, img, pictogram;
}

/// <summary>A piece of land.</summary>
public struct WorldGroundTable
{
    public int index, theme;
    public string path;
    public Vector3 camPosition, camDirection;
}

public struct WorldDecoTable
{
    public int index, theme, gachaType;
    public string pathGround, pathDeco;
    public Vector3 camPosition;
}

/// <summary>The next thing to open in a theme: a piece of land, a decoration or an animal.</summary>
public struct WorldNaviTable
{
    /// <summary>A <see cref="NaviType"/>.</summary>
    public ushort type;
    public int index, theme, stageRequire, objectId;
}

/// <summary>An animal; its id lies in the range of its theme.</summary>
public struct ActorTable
{
    public short threatObject, threatVoid, priority;
    public int index, actorModels, leaderTarget, name, idle2Rate;
    public float baseAreaSize, leaderDistance, threatScale, runRate;
    public Vector3 genPosition;
    public Vector2 wanderDistance, IdleTime;
    public string animalObj, icon;
    public int[]? specialSet, stateTic;
    public float[]? speedMove, speedSwim;
}

public struct ActorTimeLineTable
{
    public short eventNum;
    public int index, typeInt;
    public Vector3 targetPosition;
    public string type, eventAni, worldAni;
}

public struct ActorModelsTable
{
    public short sickAdd, sleepAdd, hungerAdd;
    public int index;
    public string template, buyTemplate, foodsTemplate;
    public int[]? stateParameter;
}

/// <summary>How much an animal's needs grow in one round of care.</summary>
public struct ActorStatusUpdateTable
{
    public short index, sick, hunger, produce, sleep, special1, special2, special3;
}

public struct TableAnimal_Set
{
    public int index, theme, name, speciesId, themeLv;
    public string animalObj;
    public float[]? genPosition, baseAreaSize, speedMove, speedSwim;
    public float runRate;
    public float[]? wanderDistance, wanderRestTime;
    public float idle2Rate;
    public string stateBasic, leaderTarget;
    public float leaderDistance;
    public int threatObject;
    public float threatScale;
    public int threatVoid;
    public float sick, hunger, produce, sleep, special1, special2, special3;
    public int[]? specialSet;
}

public struct TableTimeline_Set
{
    public int index;
    public string type;
    public float[]? targetPosition;
    public string eventAni;
}
