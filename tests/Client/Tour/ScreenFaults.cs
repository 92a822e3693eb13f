using System.Text.RegularExpressions;

namespace Crownmere.Tests;

/// <summary>Sees on an open screen what a player would complain about, a line for each fault.</summary>
static partial class ScreenFaults
{
    const string NewestWords = "lbl234";

    /// <summary>Letters may touch so far, in units of the interface.</summary>
    const float Touching = 3;

    /// <summary>Two words of a row with less between them read as one.</summary>
    const float Gap = 2;

    /// <summary>An icon beside a text is at most so many times as high; what is larger is a picture with a word on it.</summary>
    const float IconHeight = 2;

    /// <summary>A frame's shadow may reach beyond the edge.</summary>
    const float Shadow = 12;

    /// <summary>Words that stand out less from their ground are lost on it.</summary>
    const float Faint = 2;

    /// <summary>So far from a window nothing of its frame takes a finger.</summary>
    const float Edge = 30;

    /// <summary>A red dot reaches so far beyond its tile.</summary>
    const float Dot = 6;

    /// <summary>Nobody should have to scroll a list for less, nor a small box for less than this share of its height.</summary>
    const float HalfRow = 40, Share = 0.2f;

    /// <summary>Nobody minds what these say.</summary>
    static readonly string[] s_logs = ["LogViewerUI", "ShowWebLogUI", "DebugInfoUI", "ShowExceptionUI"];

    public static IEnumerable<string> Of(GameObject screen) =>
        EmptyLists(screen).Concat(DeadButtons(screen)).Concat(OpenBeside(screen)).Concat(LostWords(screen)).Concat(Nones(screen))
            .Concat(InSight(screen));

    /// <summary>Only what a player sees at once, for pages behind tabs.</summary>
    public static IEnumerable<string> InSight(GameObject screen) =>
        Words(screen).Concat(TooLarge(screen)).Concat(InTheAir(screen)).Concat(CutEnds(screen));

    /// <summary>Only what can differ from one language to another.</summary>
    public static IEnumerable<string> Words(GameObject screen) =>
        Texts(screen).Concat(Slips(screen)).Concat(Find(screen, SignIn)).Concat(SmallTitles(screen));

    /// <summary>
    /// Texts like "1 days" or "1 Soldaten", which need a form for one and a form for many, and those like "level level 3", where a
    /// sentence was put into another.
    /// </summary>
    public static IEnumerable<string> Slips(GameObject screen) => Find(screen, SlipIn);

    static IEnumerable<string> Find(GameObject screen, Func<string, string> faultIn) => s_logs.Contains(screen.Name) ? []
        : screen.GetComponentsInChildren<Label>().Where(static label => label.IsVisible && !IsTyped(label))
            .Select(label => (Name: label.gameObject.Name, label.Text, Fault: faultIn(Markup.Strip(label.Text))))
            .Where(static slip => slip.Fault != "").Select(static slip => $"{slip.Fault} {slip.Name}: {slip.Text}");

    /// <summary>What somebody types stays as he types it.</summary>
    static bool IsTyped(Label label) => label.gameObject.Parent?.GetComponent<Sprite>() is { SpriteName: "input" };

    public static string SlipIn(string text) => LonelyPlural().IsMatch(text) ? "lonely plural" : Stutter().IsMatch(text) ? "stutter" : "";

    /// <summary>Signs and numbers that aren't set as everywhere else.</summary>
    static string SignIn(string text) => BareNumber().IsMatch(text) ? "bare number" : NoBlank().IsMatch(text) ? "no blank" : "";

    /// <summary>Titles on their plates, whose main words begin with capitals in English.</summary>
    static IEnumerable<string> SmallTitles(GameObject screen) => screen.GetComponentsInChildren<Label>()
        .Where(static label => label.IsVisible && label.gameObject.Parent?.GetComponent<Sprite>() is { SpriteName: "window_title" }
            && label.Text != WindowTitle.Of(label.Text))
        .Select(static label => $"small title {label.gameObject.Name}: {label.Text}");

    static IEnumerable<string> EmptyLists(GameObject screen) =>
        screen.GetComponentsInChildren<XList>().Where(static list => list.count == 0).Select(static list => list.gameObject)
            .Concat(screen.GetComponentsInChildren<XScrollList>().Where(static list => list.totalCount == 0)
                .Select(static list => list.gameObject))
            .Select(static list => $"empty list {list.Name}");

    static IEnumerable<string> DeadButtons(GameObject screen) =>
        screen.GetComponentsInChildren<Button>()
            .Where(static button => button.IsEnabled && !IsHeard(button.gameObject) && !IsPicture(button.gameObject))
            .Select(static button => $"dead button {button.gameObject.Name}");

    /// <summary>Whether anything happens when the object is tapped.</summary>
    static bool IsHeard(GameObject tapped) => tapped.Components.Any(static part => part switch
    {
        Listener listener => listener.Click is not null || listener.Mask is not null || listener.Press is not null,
        Button button => button.OnClicked.Count > 0,
        DragArea or ScrollView => false,
        _ => part is ITouched,
    });

    /// <summary>Boxes of items and heroes react to the finger everywhere, and only some have anything to tell.</summary>
    static bool IsPicture(GameObject button) => button.Components.Any(static part => part is XViewBox or XZemViewBox or XHeroHead);

    /// <summary>A finger beside a window reaches what lies behind it.</summary>
    static IEnumerable<string> OpenBeside(GameObject screen)
    {
        if (screen.GetComponentInChildren<Window>()?.GetComponent<Widget>() is not { IsVisible: true } frame)
            yield break;
        var (min, max) = Place(frame);
        var middle = (min + max) / 2;
        Vector2[] beside = [middle with { Y = min.Y / 2 }, middle with { Y = (max.Y + Desktop.Size.Y) / 2 }];
        if (Array.Exists(beside, at => Math.Min(Math.Abs(at.Y - min.Y), Math.Abs(at.Y - max.Y)) > Edge
            && Touches.Under(at)?.IsInside(screen) != true))
            yield return "taps beside the window pass";
    }

    /// <summary>A dialog asks how many, and takes none for an answer. Of several things in a list each may be left out.</summary>
    static IEnumerable<string> Nones(GameObject screen) => screen.GetComponentsInChildren<XUIBehaviour>()
        .Where(static part => part is XNumSelectProcessBar { Least: < 1, MaxNum: > 0 } or XInputNumLrCtrl { Min: < 1, Max: > 0 })
        .Where(static part => part.gameObject is var at && at.GetComponentInParent<XList>() is null
            && at.GetComponentInParent<XScrollList>() is null)
        .Select(static part => $"{part.gameObject.Name} may be 0");

    /// <summary>Dark words on a dark plate, and light ones on a page.</summary>
    static IEnumerable<string> LostWords(GameObject screen)
    {
        var frames = screen.GetComponentsInChildren<Sprite>().Where(static sprite => sprite is { IsVisible: true, Panel: not null })
            .Select(static sprite => (Sprite: sprite, Place: Place(sprite), Face: Colours.FaceOf(sprite)))
            .Where(static frame => frame.Face is not { Alpha: < 255 })
            .OrderByDescending(static frame => frame.Sprite.Panel!.Depth).ThenByDescending(static frame => frame.Sprite.Depth).ToList();
        foreach (var label in screen.GetComponentsInChildren<Label>())
        {
            if (label.Text == "" || !label.IsVisible || label.Panel is not { } panel
                || label.Style.Outline > 0 || label.Effect != TextEffect.None)
                continue;
            var (min, max) = WordsOf(label);
            var middle = (min + max) / 2;
            var place = Desktop.ToWorld(middle);
            if (!panel.IsVisible(place))
                continue;
            var ground = frames.Find(frame => (frame.Sprite.Panel!.Depth, frame.Sprite.Depth).CompareTo((panel.Depth, label.Depth)) < 0
                && frame.Place.Min.X <= min.X + 1 && max.X <= frame.Place.Max.X + 1
                && frame.Place.Min.Y < middle.Y && middle.Y < frame.Place.Max.Y && frame.Sprite.Panel.IsVisible(place));
            if (ground.Face is { } face && Palette.Contrast(Colours.InkOf(label), face) < Faint)
                yield return $"{label.gameObject.Name} is lost on {ground.Sprite.SpriteName}: {label.Text}";
        }
    }

    static IEnumerable<string> Texts(GameObject screen)
    {
        var seen = new List<(Label Label, Panel Panel, XMapItem? Place, Vector2 Min, Vector2 Max)>();
        foreach (var label in screen.GetComponentsInChildren<Label>())
        {
            if (label.Text == "" || !label.IsVisible || label.Panel is not { } panel)
                continue;
            // What somebody says may be longer than the one line that the city has for it.
            if (label.Block.IsCut && label.gameObject.Name != NewestWords)
                yield return $"cut text {label.gameObject.Name}: {label.Text}";
            if (OpenPlace().IsMatch(label.Text))
                yield return $"open place in {label.gameObject.Name}: {label.Text}";
            // Folk in the city walk and talk in front of everything, and so do armies on the map.
            if (label.gameObject.GetComponentInParent<XMoveHero>() is not null
                || label.gameObject.GetComponentInParent<XArmyLine>() is not null)
                continue;
            var (min, max) = WordsOf(label);
            var isOnScreen = Math.Min(max.X, max.Y) > 0 && min.X < Desktop.Size.X && min.Y < Desktop.Size.Y;
            if (!isOnScreen || !panel.IsVisible(Desktop.ToWorld((min + max) / 2)))
                continue;
            // What stands on the map has neighbours wherever players have settled.
            var place = label.gameObject.GetComponentInParent<XMapItem>();
            foreach (var other in seen.Where(other => other.Panel == panel && other.Place == place))
            {
                var shared = Vector2.Min(max, other.Max) - Vector2.Max(min, other.Min);
                if (Math.Min(shared.X, shared.Y) > Touching)
                    yield return $"{label.gameObject.Name} over {other.Label.gameObject.Name}: {label.Text} | {other.Label.Text}";
                else if (shared.X > -Gap && shared.Y > label.Block.Height / 2 && !IsBlankBetween(label, other.Label, min.X < other.Min.X))
                    yield return $"no gap between {label.gameObject.Name} and {other.Label.gameObject.Name}: "
                        + $"{label.Text} | {other.Label.Text}";
            }
            seen.Add((label, panel, place, min, max));
            // What turns or grows just now isn't where it will stand.
            if (place is null && label.gameObject.GetComponentInParent<Tween>() is not { Enabled: true }
                && Neighbour(label, min, max) is { } fault)
                yield return $"{fault}: {label.Text}";
        }
    }

    static bool IsBlankBetween(Label one, Label other, bool isFirst)
    {
        var (left, right) = isFirst ? (one, other) : (other, one);
        return Markup.Strip(left.Text).EndsWith(' ') || Markup.Strip(right.Text).StartsWith(' ');
    }

    /// <summary>What a text has to do with the frame in which it stands and the icon beside it, if that is a fault.</summary>
    static string? Neighbour(Label label, Vector2 min, Vector2 max)
    {
        var middle = (min.X + max.X) / 2;
        for (var at = label.gameObject.Parent; at is not null; at = at.Parent)
            if (SpriteOf(at) is { } frame)
            {
                var (left, right) = (frame.Min.X, frame.Max.X);
                if (left < middle && middle < right && (min.X < left - 1 || max.X > right + 1))
                    return $"{label.gameObject.Name} leaves its frame";
                break;
            }
        return label.gameObject.Parent?.Children.Any(beside => SpriteOf(beside) is { } icon
            && icon.Max.Y - icon.Min.Y < IconHeight * (max.Y - min.Y) && (middle < icon.Min.X || icon.Max.X < middle)
            && Math.Min(max.X, icon.Max.X) - Math.Max(min.X, icon.Min.X) > Touching
            && Math.Min(max.Y, icon.Max.Y) - Math.Max(min.Y, icon.Min.Y) > Touching) == true
            ? $"{label.gameObject.Name} lies over the icon beside it"
            : null;

        (Vector2 Min, Vector2 Max)? SpriteOf(GameObject thing) =>
            thing.GetComponent<Sprite>() is { IsVisible: true, SpriteName: not ("" or "null") } sprite && sprite.Panel == label.Panel
                ? Place(sprite)
                : null;
    }

    /// <summary>Who shows before a place stands on its ground, and a picture that isn't a mere plate says where that begins.</summary>
    static IEnumerable<string> InTheAir(GameObject screen) =>
        from figure in screen.GetComponentsInChildren<XModelPreviewer>()
        where figure is { IsVisible: true, IsShown: true } && figure.gameObject.GetComponentInParent<Tween>() is not { Enabled: true }
        let feet = Desktop.ToWindow(figure.gameObject.ToWorld(figure.Feet))
        let behind = screen.GetComponentsInChildren<Sprite>()
            .Where(sprite => sprite.IsVisible && sprite.Panel == figure.Panel && sprite.Depth < figure.Depth && Holds(sprite, feet))
            .MaxBy(static sprite => sprite.Depth)
        where behind is not null && SpriteBook.Find(behind.SpriteName) is { StretchLeft: 0 }
        let above = Place(behind).Min.Y + behind.Floor - feet.Y
        where above is null or > 1
        select above is null
            ? $"{behind.SpriteName} has no ground for {figure.gameObject.Name}"
            : $"{figure.gameObject.Name} in the air, {above:0} above the ground of {behind.SpriteName}";

    static bool Holds(Widget widget, Vector2 point)
    {
        var (min, max) = Place(widget);
        return min.X < point.X && point.X < max.X && min.Y < point.Y && point.Y < max.Y;
    }

    /// <summary>Where the words themselves stand, which may have more room.</summary>
    static (Vector2 Min, Vector2 Max) WordsOf(Label label)
    {
        var (x, y) = label.Corner();
        return OnScreen(label.gameObject, x, y, x + label.Block.Width, y - label.Block.Height);
    }

    static (Vector2 Min, Vector2 Max) Place(Widget widget)
    {
        var (left, bottom, right, top) = widget.Sides;
        return OnScreen(widget.gameObject, left, bottom, right, top);
    }

    static IEnumerable<string> TooLarge(GameObject screen)
    {
        if (screen.GetComponent<XUI>()?.topFrame?.GetComponent<Widget>() is not { IsVisible: true } frame)
            yield break;
        var (min, max) = Place(frame);
        if (Math.Min(min.X, min.Y) < -Shadow || max.X > Desktop.Size.X + Shadow || max.Y > Desktop.Size.Y + Shadow)
            yield return $"window beyond the screen: {min} to {max} of {Desktop.Size}";
    }

    /// <summary>Where less than a row is out of sight, the window is a little too low. What begins at its end, as talk does, has any length.</summary>
    static IEnumerable<string> CutEnds(GameObject screen) => screen.GetComponentsInChildren<ScrollView>()
        .Where(static view => view is { Movement: ScrollMovement.Vertical, CanScroll: true, ContentOrigin: not Pivot.Bottom }
            && view.Bounds.Size.Y - view.Panel.Height is > Dot and var hidden
            && (!view.NeedsBar || hidden < Math.Min(HalfRow, view.Panel.Height * Share)))
        .Select(static view => $"the end of {view.gameObject.Name} is cut off");

    /// <summary>Where a rectangle of an object's own space lies on the screen: its upper left and lower right corner.</summary>
    static (Vector2 Min, Vector2 Max) OnScreen(GameObject at, float x, float y, float otherX, float otherY)
    {
        var (a, b) = (Desktop.ToWindow(at.ToWorld(new(x, y, 0))), Desktop.ToWindow(at.ToWorld(new(otherX, otherY, 0))));
        return (Vector2.Min(a, b), Vector2.Max(a, b));
    }

    /// <summary>A place of a text that nobody has filled in.</summary>
    [GeneratedRegex(@"\{\d[:}]")]
    private static partial Regex OpenPlace();

    /// <remarks>Dates, places and names have numbers of their own.</remarks>
    [GeneratedRegex(@"(?<![\w.,:'#-]|\d\d/\d\d/|(Lord|Fürst) )\d{4,}(?![\w:-]|/\d\d/|[.,]\d)")]
    private static partial Regex BareNumber();

    [GeneratedRegex(@"[^\W\d_]{2}:[\w+]|[^\W_]\([\w+]")]
    private static partial Regex NoBlank();

    /// <remarks>Germans say "das Kind, das das Spiel kennt", and neighbours knock twice.</remarks>
    [GeneratedRegex(@"(?<![\w'-])(?!(der|die|das|sie|knock|ha|ho)\b)([^\W\d_]{2,}) +\2(?![\w'-])", RegexOptions.IgnoreCase)]
    private static partial Regex Stutter();

    /// <remarks>Monsters of level 1 may be many, and the king of kingdom 1 speaks.</remarks>
    [GeneratedRegex("""
        (?<! [\d.,:`/+-] | (level|place|day|page|grade|rank|kingdom|stufe|platz|tag|seite|grad|rang|königreich)\ )
        1\ ((more|free|new|weitere|freie|neue)\ )?
        ((?!(is|was|has|as|its|this|bis|als|des|ms)\b)[a-z]*[a-rtv-z]s
        | \w*(tage|stunden|minuten|sekunden|punkte|schritte|drehungen|soldaten|helden|diamanten|steine|münzen|karten|kisten|truhen
            |nester|lose)n?)\b
        """, RegexOptions.IgnoreCase | RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex LonelyPlural();
}
