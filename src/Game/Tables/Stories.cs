namespace Brambello.Game.Tables;

public enum Fade { None, In, Out, InOut }

public enum Emotion { None, Idle, Angry, Smile, Sad, Happy, Shock }

/// <summary>The side that speaks.</summary>
public enum Direction { None = -1, Left, Right }

/// <summary>A line of a story scene.</summary>
public struct StoryTable
{
    public Fade fade;
    public Emotion leftEmotion, rightEmotion;
    public Direction direction;
    public short inActing, type, title;
    public int group, index, leftChar, rightChar, script, sound;
    public float fadeTime;
}

/// <summary>A tutorial that runs at the start or after the end of a stage.</summary>
public struct TutorialTable
{
    public short skip, skipOffline, end, tutorialStart, tutorialEnd;
    public int index;
    public int[]? step;
    public string iconimg, className;
}

public struct TutorialStepTable
{
    public short type;
    public int index, dialogue;
}

public struct TutorialStoryTable
{
    public int index;
    public int[]? emotion, stringArray;
}

/// <summary>A page of images, or of clips where <c>type</c> is 1.</summary>
public struct TutorialPageTable
{
    public short type;
    public int index, desc;
    public string[]? fileName;
}

/// <summary>An episode film.</summary>
public struct OvaTable
{
    public short stageLock;
    public int index, name;
    public int[]? actor;
    public float mb_kr, mb_jp;
    public string thumbnail, subtitles;
    public string[]? kr, jp;
}
