using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Game.Sandbox.Animals;

namespace Brambello.Game.Sandbox.Balloons;

public enum Brambel_Animal_Emotion { Normal, Hungry, Tablet, Sleep, Happy, Angry, Giddiness, Dot, Song, Interest, Pleasure, Dung }

/// <summary>The button of a balloon, with its icons for pain, hunger and sleep.</summary>
public sealed class UI_StateClear : Component
{
    public Node _stateClear_Button = null!;
    public Node[] _stateIcon = [];
}

/// <summary>The part of a balloon that shows a mood: happy, thoughtful, angry, singing, or busy with dung.</summary>
public sealed class UI_AnimalEmotion : Component
{
    public Node _animalEmotion = null!;
    public Node[] _emotionIcon = [];
}

/// <summary>Shows an animal's need until it is tapped, or its mood for a moment.</summary>
public sealed class Brambel_UI_AnimalBalloon : Component
{
    public UI_StateClear _uiStateClear = null!;
    public UI_AnimalEmotion _uiAnimalEmotion = null!;
    public float _autoDeActiveTime = 2;
    public Node? _targetAnimal;

    /// <summary>An emotion without an icon leaves the balloon as it was.</summary>
    public void SetBalloonIcon(Brambel_Animal_Emotion emotion)
    {
        switch (emotion)
        {
            case Brambel_Animal_Emotion.Tablet: SetStateButton(0); break;
            case Brambel_Animal_Emotion.Hungry: SetStateButton(1); break;
            case Brambel_Animal_Emotion.Sleep: SetStateButton(2); break;
            case Brambel_Animal_Emotion.Happy: SetEmotionIcon(0); break;
            case Brambel_Animal_Emotion.Dot: SetEmotionIcon(1); break;
            case Brambel_Animal_Emotion.Angry: SetEmotionIcon(2); break;
            case Brambel_Animal_Emotion.Song: SetEmotionIcon(3); break;
            case Brambel_Animal_Emotion.Dung: SetEmotionIcon(4); break;
        }
    }

    public void SetStateButton(int icon)
    {
        ShowPart(isNeed: true);
        _uiStateClear._stateIcon.ShowGroupArrayObject(icon);
    }

    public void SetEmotionIcon(int icon)
    {
        ShowPart(isNeed: false);
        _uiAnimalEmotion._emotionIcon.ShowGroupArrayObject(icon);
        Start(AutoDeActive());
    }

    [Operation]
    public void StateButtonClick()
    {
        _targetAnimal.Alive()?.Get<Brambel_Unit_AI>()?.AI_ClearAndPlay();
        _targetAnimal = null;
        Node.Active = false;
    }

    private void ShowPart(bool isNeed)
    {
        _uiStateClear._stateClear_Button.Active = isNeed;
        _uiAnimalEmotion._animalEmotion.Active = !isNeed;
    }

    private IEnumerator<Wait> AutoDeActive()
    {
        yield return _autoDeActiveTime;
        Node.Active = false;
    }
}
