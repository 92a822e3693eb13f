using System.Text.RegularExpressions;

namespace Crownmere.Tests;

/// <summary>
/// Opens every screen of the game with its samples, looks at it and taps every button once. A screen fails on what
/// <see cref="ScreenFaults"/> sees, on an exception and on everything that it asks for in vain.
/// </summary>
[Collection("World")]
public sealed partial class ScreenTour(ScreenTour.Game game) : IClassFixture<ScreenTour.Game>
{
    public static TheoryData<string> Screens
    {
        get
        {
            Layouts.AddAssembly(typeof(Samples).Assembly);
            return [.. Samples.Names.Order()];
        }
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void Every_screen_is_sound(string name)
    {
        var found = game.Visit(name);
        Assert.True(found.Count == 0, string.Join('\n', found));
    }

    [Theory]
    [InlineData("""<button name="good" text="word_ok" bottom="9"/><label name="a" text="word_ok" top="9"/>""", "")]
    [InlineData("""<button name="dead" text="word_ok"/>""", "dead button dead")]
    [InlineData("""<button name="throws" text="word_ok"/>""", "System.InvalidOperationException: on purpose, after a tap on /UI/throws")]
    [InlineData("""<button name="late" text="word_ok"/>""", "System.InvalidOperationException: too late, after")]
    [InlineData("""<button name="asks" text="word_ok"/>""", "Nobody answers NoAction.none., after a tap on /UI/asks")]
    [InlineData("""<button name="good" text="word_ok"/><box name="lid" size="300 300" sprite="page" tap="yes"/>""",
        "lid lies over it, after a tap on /UI/good")]
    [InlineData("""<box name="good" size="90 40" add="Button Collider"><box name="lid" size="50 30" tap="yes"/></box>""",
        "lid keeps its taps, after a tap on /UI/good")]
    [InlineData("""<switch name="free"/>""", "")]
    [InlineData("""<switch name="stuck"/>""", "/UI/stuck can't be switched back")]
    [InlineData("""<button name="hasty" text="word_ok"/>""", "a second click, on /UI/hasty, takes PW1, after")]
    [InlineData("""<button name="sells" text="$1.00"/>""", "$1.00 costs $9.99, after a tap on /UI/sells")]
    [InlineData("""
        <tabs name="tabs" top="0" left="0" right="0"><tab name="a" text="word_ok"/><tab name="b" text="word_cancel"/></tabs>
        <XList name="prices" m_element="@row"/>
        """, "/UI/prices/0 still shows 9 coins")]
    [InlineData("""<label name="a" size="60 20" text="More than there is room for"/>""", "cut text a")]
    [InlineData("""<label name="a" text="Noch 1 Tage" y="30"/><label name="b" text="1 day of 2 days, 1 ms"/>""", "lonely plural a")]
    [InlineData("""<label name="a" text="Needs Lord's level level 3." y="30"/><label name="b" text="Das, das das kann"/>""", "stutter a")]
    [InlineData("""<label name="a" text="1000 of 2,000 in K:1001"/>""", "bare number a")]
    [InlineData("""<label name="a" text="950/2000 since 2026/12/29"/>""", "bare number a")]
    [InlineData("""<box sprite="window_title" size="300 54"><label name="a" text="The harvest fair"/></box>""", "small title a")]
    [InlineData("""<label name="a" text="Left today:2" y="30"/><label name="b" text="At 10:00 in K:1"/>""", "no blank a")]
    [InlineData("""<box sprite="cover"/><label name="a" style="heading" text="Ink"/>""", "a is lost on cover")]
    [InlineData("""<box sprite="page"/><label name="a" style="heading" text="Ink"/>""", "")]
    [InlineData("""<label name="a" text="{0:A day|# days} left"/>""", "open place in a")]
    [InlineData("""<label name="a" text="One thing"/><label name="b" text="Another" y="6"/>""", "b over a")]
    [InlineData("""<label name="a" text="One"/><label name="b" text="Two" x="28"/>""", "no gap between b and a")]
    [InlineData("""<box size="40 30" sprite="page"><label name="a" size="90 20" align="center" text="One page"/></box>""", "a leaves its frame")]
    [InlineData("""<icon icon="Flag" size="24 24" x="-40"/><label name="a" align="center" text="Colours of the flag"/>""", "a lies over the icon")]
    [InlineData("""<label name="a" size="50 20" text="word_cancel"/>""", "cut text a: Abbrechen, in German")]
    [InlineData("""<box name="foreign"/>""", "System.InvalidOperationException: not in English, in German")]
    [InlineData("""<box size="10 10"/>""", "window beyond the screen", 700)]
    [InlineData("""<box name="shut" size="200 200" add="Window"/>""", "")]
    [InlineData("""<box name="open" size="200 200" add="Window"/>""", "taps beside the window pass")]
    [InlineData("""<box sprite="hero_land"/><XModelPreviewer name="figure" height="150" top="0"/>""", "figure in the air")]
    [InlineData("""<box name="room" sprite="lover_room"/><XModelPreviewer name="figure" height="200" top="0" backdrop="#room"/>""", "")]
    [InlineData("""<box sprite="street_sky"/><XModelPreviewer name="figure"/>""", "street_sky has no ground for figure")]
    [InlineData("""<scroll name="low" size="100 40"><box size="90 48"/></scroll>""", "the end of low is cut off")]
    [InlineData("""<scroll name="low" size="100 200"><box size="90 236"/></scroll>""", "the end of low is cut off")]
    [InlineData("""<scroll name="long" size="100 200"><box size="90 250"/></scroll>""", "")]
    [InlineData("""<XList name="none"/>""", "empty list none")]
    [InlineData("""<num_field name="many" width="200"/>""", "many may be 0")]
    [InlineData("""<XList name="rows" m_element="@row"/>""", "no element \"absent")]
    [InlineData("""<label text="noSuchText"/>""", "no text \"noSuchText\"")]
    public void Planted_faults_are_seen(string content, string fault, int width = 400)
    {
        Layouts.AddAssembly(typeof(PlantedFaults).Assembly);
        Layouts.Add("PlantedUI", $"""
            <screen name="PlantedUI" class="PlantedFaults">
              <templates><box name="row" size="90 20"><label name="price"/></box></templates>
              <box name="UI" size="{width} 400">{content}</box>
            </screen>
            """);
        var found = game.Visit("PlantedUI");
        Assert.True(fault == "" ? found.Count == 0 : found is [var only] && only.StartsWith(fault), string.Join('\n', found));
    }

    /// <summary>One world for all visits. Each is paid by a new player, so that none depends on those before.</summary>
    public sealed partial class Game : TapTest
    {
        const int MostTaps = 200;

        /// <summary>What a screen has planned for later comes in this time, so that no other one is blamed.</summary>
        const float Afterwards = 2;

        const string FarAway = "move 60 380";

        /// <summary>These say what a tap has led to.</summary>
        static readonly string[] s_messages = ["AutoHiddenMessageUI", "MessageBox"];

        /// <summary>What was seen on each screen, with the sample that showed it.</summary>
        readonly Dictionary<string, string> m_faces = [];

        List<string> m_found = [];

        /// <summary>Some screens show what neighbours do on the map.</summary>
        public Game() : base(asVeteran: true)
        {
            Server.Options.DoNeighboursSleep = false;
            // An answer that is late is there only after any double click.
            Lag = 0;
        }

        /// <summary>Opens a sample and gives what is wrong with its screen, a line for each fault.</summary>
        public List<string> Visit(string sample)
        {
            m_found = [];
            // Hundreds of players can't all be in one alliance, nor live where the next one will look for fields and flags.
            Actor.GetUnionController().QuitUnion(null, 0);
            Assert.Equal("", Server.Console.Run(FarAway));
            // Nor can they all marry into the same families.
            Server.InTurn(() => Server.Players.All.Where(static lord => Bound(lord).Any()).ToList()
                .ForEach(lord => Bound(Server.Players.Take(lord)).ToList().ForEach(static child => child["Status"] = 0)));
            Settle();
            // All visits have the same luck, in whatever order they come.
            (Server.Chance, GlobalManager.random) = (new(Luck.Of(this)), new(Luck.Of(this)));
            LogIn(sample);
            Screens.ResetAllUI();
            GoBack();
            Misses.Clear();
            Errors.Clear();

            var name = Samples.ScreenOf(sample);
            var translated = InOtherLanguages(sample);
            Show(sample);
            if (Screens.GetUI(name) is { } screen)
            {
                m_found.AddRange(ScreenFaults.Of(screen));
                // A sample that chooses another tab too early shows the first one.
                var face = screen.Name + string.Concat(FaceOf(screen));
                var other = m_faces.GetValueOrDefault(face, sample);
                if (other != sample && screen.GetComponentInChildren<UIToggleEx>() is not null)
                    m_found.Add($"looks like {other}");
                m_faces[face] = sample;
            }
            else
                m_found.Add("It doesn't open.");
            Collect("");
            if (ScreenDoors.AreMissingFor(name) && !Samples.IsOnlyHere(name))
                m_found.Add("only a sample opens it");
            CompareRows(sample);
            Collect("");
            EmptyPages(sample);
            Collect("");
            TurnSwitches(name);
            Collect("");
            for (var tapped = new HashSet<string>(); tapped.Count < MostTaps && Next(Screens.GetUI(name), tapped) is { } button;)
            {
                var when = $", after a tap on {PathOf(button)}";
                // The screen of a building may have come only when the map had moved there, the game waits for an answer, or a talk
                // rolls on to what somebody has just said.
                if (Cover(button) is not null)
                {
                    Settle();
                    Step(0.5f);
                    GoBack(name);
                    // Names on the map fade while an army passes them.
                    if (button.GetComponentInParent<MapPlate>() is not null && button.GetComponent<Widget>() is { IsVisible: false })
                        continue;
                }
                if (button.Name != XScreenModalShade.screenModalShadeName && Cover(button) is { } cover)
                    Errors.Add($"{cover} lies over it");
                var ware = button.GetComponentInParent<StoreGood>()?.gameObject.GetWidget<XZemViewBox>("vb").Count ?? 0;
                Press(button);
                if (ware > 1 && FrontToBack.FirstOrDefault(static screen => screen.GetComponent<QuantityDialog>() is not null) is { } dialog
                    && dialog.GetWidget<XZemViewBox>("vb").Count != ware)
                    Errors.Add($"{dialog.Name} doesn't say that {ware} come for one price");
                if (Screens.GetUI(name) is { } still)
                    Errors.AddRange(ScreenFaults.InSight(still).Except(m_found));
                Errors.AddRange(s_messages.Select(Screens.GetUI).OfType<GameObject>().SelectMany(ScreenFaults.Slips));
                GoBack(name);
                Collect(when);
                if (!Screens.IsUIActive(name))
                {
                    Show(sample);
                    // A way into the world opens its screen when the world is there, which may be only now.
                    GoBack(name);
                }
                Collect(", opened again" + when);
            }
            GoBack();
            for (var i = 0; i < Afterwards * 10; i++)
                World.Step(0.1f);
            Collect(", after it was closed");
            if (Time.Scale != 1 || !Touches.Enabled)
                m_found.Add($"leaves the time running {Time.Scale} times as fast and touches {(Touches.Enabled ? "on" : "off")}");
            (Time.Scale, Touches.Enabled) = (1, true);
            // What is wrong in English too, be it only after a tap, is told once.
            m_found.AddRange(translated.Where(it => !m_found.Exists(fault => fault.StartsWith(it.Fault.Split('\n')[0])))
                .Select(static it => Mark(it.Fault, $", in {it.Language}")).ToList());
            var meant = Samples.MeantBy(sample);
            return
            [
                .. m_found.Distinct().Where(fault => !meant.Any(fault.StartsWith)),
                .. meant.Where(line => !m_found.Exists(fault => fault.StartsWith(line)))
                    .Select(static line => $"no longer so, though the sample declares it: {line}"),
            ];
        }

        /// <summary>All that a screen says and shows, but for clocks.</summary>
        static List<string> FaceOf(GameObject screen, bool hiddenToo = false) =>
            screen.GetComponentsInChildren<Widget>(hiddenToo).ConvertAll(static widget => widget switch
            {
                Label label => Countdown().Replace(label.Text, ""),
                Sprite sprite => sprite.SpriteName,
                _ => "",
            });

        [GeneratedRegex(@"[\d:]+:\d\d")]
        private static partial Regex Countdown();

        /// <summary>Other languages only have other words, so a look is enough and nothing is tapped.</summary>
        List<(string Language, string Fault)> InOtherLanguages(string sample)
        {
            var found = new List<(string, string)>();
            foreach (var language in ResourceManager.serverConfig.GetStringList("support_langs")
                .Where(static one => one != LocalizationMgr.DEFAULT_LANGUAGE))
            {
                try
                {
                    Speak(language);
                    Show(sample);
                    if (Screens.GetUI(Samples.ScreenOf(sample)) is { } screen)
                        found.AddRange(ScreenFaults.Words(screen).Select(fault => (language, fault)));
                    Screens.ResetAllUI();
                    GoBack();
                }
                finally
                {
                    Speak(LocalizationMgr.DEFAULT_LANGUAGE);
                }
                found.AddRange(Errors.Select(error => (language, error)));
                // A miss is told only once, and the next language shall tell it again.
                Misses.Clear();
                Errors.Clear();
            }
            return found;
        }

        static void Speak(string language)
        {
            LocalizationMgr.language = language;
            LocalizationMgr.LoadDictionary(language);
        }

        static IEnumerable<JsonTree> Bound(Crownmere.Server.Player lord) =>
            lord.State.GetSubJsonTreeList("ladyInfo.OffspringList").Where(static child => child.GetInt("Status") != 0);

        /// <summary>The next button that wasn't tapped yet. A list that drops down opens again for each of its choices.</summary>
        static GameObject? Next(GameObject? screen, HashSet<string> tapped)
        {
            if (screen is null)
                return null;
            foreach (var field in screen.GetComponentsInChildren<XDropList>().Where(field => tapped.Contains(PathOf(field.gameObject))))
            {
                if (field.dropList?.FirstOrDefault(choice => !tapped.Contains(PathOf(choice.gameObject))) is not { } left)
                    continue;
                if (!left.gameObject.Active)
                    return field.gameObject;
                tapped.Add(PathOf(left.gameObject));
                return left.gameObject;
            }
            // What is for sale comes first, as long as the screen shows what it was opened with.
            var next = Tappable(screen).Where(one => !tapped.Contains(PathOf(one)))
                .MinBy(static one => WordsOn(one).Exists(Price().IsMatch) ? 0 : 1);
            if (next is not null)
                tapped.Add(PathOf(next));
            return next;
        }

        void Collect(string when)
        {
            m_found.AddRange(Errors.Select(error => Mark(error, when)));
            Errors.Clear();
        }

        /// <summary>Says when a fault was seen, before the calls that led to it.</summary>
        static string Mark(string fault, string when) => fault.Insert(fault.Split('\n')[0].Length, when);
    }
}
