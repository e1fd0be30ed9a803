using System.Globalization;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.State;

/// <summary>The tutorial steps that the player has finished. The server knows them as one text with commas.</summary>
public sealed class TutorialSteps(CachingManager store)
{
    public bool IsCompleteStep(int index) => ReadSteps().Contains(index);

    /// <summary>Records finished steps, and saves them at once.</summary>
    public void AddTutorialCache(params int[] index)
    {
        var steps = ReadSteps();
        foreach (int step in index)
            steps.AddIfNotContains(step);
        if (steps.Count > 0)
            store.GameCache.userCache.user.tutorials = string.Join(',', steps);
        store.DirtyCaching();
        UIEvent.Invoke<UIWriteCacingEvent>();
    }

    /// <summary>A download brings only the text: the list is filled from it when it is first needed.</summary>
    private List<int> ReadSteps()
    {
        var section = store.GameCache.userCache;
        if (section.tutorialList.Count > 0 || section.user.tutorials.Length == 0)
            return section.tutorialList;

        foreach (string piece in section.user.tutorials.Split(','))
            if (int.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out int step))
                section.tutorialList.AddIfNotContains(step);
        return section.tutorialList;
    }
}
