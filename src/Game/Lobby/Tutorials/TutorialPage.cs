using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Video;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby.Tutorials;

/// <summary>Shows a row of tutorialPage.csv: its text, and its images or films in turn.</summary>
public sealed class TutorialPage : Component
{
    private const int Films = 1;
    private const double SecondsForEach = 0.5;

    public TextureView? mTexturex;
    public Label? mDesc;
    public VideoPlayer? mSkillVideo;

    /// <param name="firstFilmOnly">A page of several films plays the first one over and over.</param>
    public void Show(TutorialPageTable page, bool firstFilmOnly = false)
    {
        Clear();
        mDesc.SetText(GameTableManager.GetText(page.desc));
        if (page.fileName is not [var first, ..] files)
            return;

        bool isFilm = page.type == Films;
        if (files.Length == 1 || (isFilm && firstFilmOnly))
            SetTexture(first, isFilm);
        else
            Start(ShowInTurn(files, isFilm));
    }

    public void Clear()
    {
        StopAll();
        mDesc.SetText("");
        mTexturex.SetTexture(null);
        mSkillVideo.Alive()?.Clip = null;
    }

    protected override void OnDisable() => Clear();

    private IEnumerator<Wait> ShowInTurn(string[] files, bool isFilm)
    {
        for (int mPage = 0; ; mPage = (mPage + 1) % files.Length)
        {
            SetTexture(files[mPage], isFilm);
            yield return Wait.Real(SecondsForEach);
        }
    }

    private void SetTexture(string file, bool isFilm)
    {
        if (file.IsNullOrEmpty() || mTexturex is null)
            return;

        if (isFilm && mSkillVideo is not null)
            MoviePlayerManager.Instance.BundlePlayVideo(mSkillVideo, file);
        mTexturex.Texture = isFilm ? mSkillVideo?.Picture : ResourcesManager.LoadCache<Texture>($"{ResourceUtils.IMAGE_DIR}/{file}", bundle: true);
        mTexturex.MakePixelPerfect();
    }
}
