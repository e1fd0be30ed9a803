using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Engine.Widgets;

/// <summary>A field to type in. A touch gives it the keyboard, and a touch anywhere else takes it away.</summary>
public class TextInput : Component, ITouched
{
    private const double BlinkSeconds = 1;

    private string value = "", unfinished = "";
    private int caret;
    private double caretMovedAt;
    private bool isTelling;

    /// <summary>The touch that gave it the focus, or opened its window, doesn't take the focus away again.</summary>
    private bool isNewlyFocused;

    public Label? ValueLabel { get; set; }

    /// <summary>Is shown while the value is empty.</summary>
    public Label? Placeholder { get; set; }

    public Widget? Caret { get; set; }

    /// <summary>The most UTF-16 characters that it takes; 0 for any number.</summary>
    public int Limit { get; set; }

    /// <summary>Return then breaks the line instead of submitting.</summary>
    public bool Multiline { get; set; }

    /// <summary>Raised by typing and by code that sets another value, but not by what a listener itself sets.</summary>
    public EventList<TextInput> Changed { get; } = new();

    public EventList<TextInput> Submitted { get; } = new();

    public string Value
    {
        get => value;
        set => Change(Cut(Printable(value ?? ""), Limit > 0 ? Limit : int.MaxValue), caretAt: int.MaxValue);
    }

    public bool HasFocus
    {
        get => SceneWorld.Input.Focus == this;
        set
        {
            isNewlyFocused = value;
            if (value != HasFocus)
            {
                SceneWorld.Input.Focus?.KeepUnfinished();
                SceneWorld.Input.Focus = value ? this : null;
            }

            MoveCaret(caret);
        }
    }

    protected internal override double DueIn => HasFocus ? 0 : double.PositiveInfinity;

    /// <summary>Puts a text in at the caret, as far as there is room for it.</summary>
    public void Insert(string text)
    {
        text = Cut(Printable(text), Limit > 0 ? Limit - value.Length : int.MaxValue);
        Change(value.Insert(caret, text), caret + text.Length);
    }

    void ITouched.OnPress(bool pressed)
    {
        if (!pressed)
            return;

        HasFocus = true;
        if (ValueLabel is { } label && unfinished.Length == 0)
            MoveCaret(label.IndexAt(label.PointerPosition));
    }

    protected internal override void OnCreate()
    {
        if (ValueLabel is { } label)
            (label.Markup, label.MaxLines) = (false, Multiline ? 0 : 1);
        Show();
    }

    protected internal override void OnDisable() => HasFocus = false;

    protected internal override void OnFrame()
    {
        var input = SceneWorld.Input;
        foreach (ref readonly var pointer in input.Pointers)
            if (pointer.WentDown && !isNewlyFocused)
                HasFocus = false;
        isNewlyFocused = false;
        foreach (var stroke in input.Strokes)
            if (HasFocus && !SceneWorld.Touches.Locked)
                Take(stroke);
        if (Caret is { } mark)
            mark.Alpha = HasFocus && (SceneWorld.Clock.RealNow - caretMovedAt) % BlinkSeconds < BlinkSeconds / 2 ? 1 : 0;
    }

    private void Take(Stroke stroke)
    {
        switch (stroke.Key)
        {
            case Key.None when stroke.IsUnfinished: ShowUnfinished(stroke.Text); break;
            case Key.None: Insert(stroke.Text); break;
            case Key.V when stroke.IsShortcut: Insert(PlatformServices.Instance.Clipboard.Text); break;
            case Key.Backspace: Change(value[..Before(caret)] + value[caret..], Before(caret)); break;
            case Key.Delete: Change(value[..caret] + value[After(caret)..], caret); break;
            case Key.Left: MoveCaret(Before(caret)); break;
            case Key.Right: MoveCaret(After(caret)); break;
            case Key.Home: MoveCaret(0); break;
            case Key.End: MoveCaret(value.Length); break;
            case Key.Enter when Multiline: Insert("\n"); break;
            case Key.Enter: Submit(); break;
        }
    }

    private void ShowUnfinished(string text)
    {
        unfinished = text;
        Show();
    }

    /// <summary>A Korean word's last letter is unfinished until the player goes on to something else.</summary>
    private void KeepUnfinished()
    {
        if (unfinished.Length == 0)
            return;

        string rest = unfinished;
        ShowUnfinished("");
        Insert(rest);
    }

    private void Submit()
    {
        HasFocus = false;
        Submitted.Raise(this);
    }

    private void Change(string text, int caretAt)
    {
        if (text == value)
            return;

        // A listener that only changes the case of the letters leaves the caret where the player has it.
        if (!isTelling || text.Length != value.Length)
            caret = Math.Min(caretAt, text.Length);
        value = text;
        Show();
        if (isTelling)
            return;

        isTelling = true;
        Changed.Raise(this);
        isTelling = false;
    }

    private void Show()
    {
        ValueLabel?.Text = value.Insert(caret, unfinished);
        Placeholder?.Node.Active = value.Length + unfinished.Length == 0;
        if (Owner is not null)
            MoveCaret(caret);
    }

    private void MoveCaret(int index)
    {
        caret = Math.Clamp(index, 0, value.Length);
        caretMovedAt = SceneWorld.Clock.RealNow;
        if (Caret is not { } mark || ValueLabel is not { } label)
            return;
        mark.Node.LocalPosition = label.Node.LocalPosition + new Vector3(label.PlaceOf(caret + unfinished.Length), 0);
        mark.Alpha = HasFocus ? 1 : 0;
    }

    private int Before(int index) => Math.Max(0, index - (index >= 2 && char.IsSurrogatePair(value, index - 2) ? 2 : 1));

    private int After(int index) => index >= value.Length ? index : index + (char.IsSurrogatePair(value, index) ? 2 : 1);

    private string Printable(string text) => string.Concat(text.Where(letter => !char.IsControl(letter) || (Multiline && letter == '\n')));

    /// <summary>Never cuts a character in two.</summary>
    private static string Cut(string text, int length) =>
        text.Length <= length ? text : length <= 0 ? "" : text[..(char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];
}
