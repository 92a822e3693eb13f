using System.Text.RegularExpressions;

namespace Crownmere.Tests;

/// <remarks>What a tap does, where a player's finger comes down.</remarks>
public sealed partial class ScreenTour
{
    public sealed partial class Game
    {
        /// <summary>So many seconds after the first click the second one has come: usually, and where a hand is slow.</summary>
        const float DoubleClick = 0.25f, SlowDoubleClick = 0.4f;

        /// <summary>Taps each switch and each check box twice: it must turn over, and back again.</summary>
        void TurnSwitches(string name)
        {
            foreach (var control in Screens.GetUI(name)?.GetComponentsInChildren<Component>().Where(IsSwitch).ToList() ?? [])
            {
                var states = new List<bool> { IsOn(control) };
                while (states.Count < 3 && control.IsAlive() && control.gameObject.Active && Reach(control.gameObject).Under is { } under)
                {
                    var told = Messages.Count;
                    Touches.Click(under);
                    Step();
                    Settle();
                    GoBack(name);
                    states.Add(IsOn(control));
                    // Some things can't be switched on here, and say so.
                    if (Messages.Count > told && states[^1] == states[0])
                        break;
                    if (states[^1] == states[^2])
                    {
                        Errors.Add($"{PathOf(control.gameObject)} can't be switched {(states[0] == states[^1] ? "over" : "back")}");
                        break;
                    }
                }
            }
        }

        /// <summary>Empties the lists, as they are for a newcomer. The next step that shows in their places must be in reach.</summary>
        void EmptyPages(string sample)
        {
            if (Screens.GetUI(Samples.ScreenOf(sample)) is not { } screen
                || screen.GetComponentsInChildren<EmptyState>(true).Where(static page => page.gameObject.Parent!.Active
                    && page.gameObject.FindDeep("Next") is not null).ToList() is not { Count: > 0 } pages)
                return;
            foreach (var page in pages)
            {
                var around = page.gameObject.Parent!;
                around.GetComponentsInChildren<XList>().ForEach(static list => list.Clear());
                around.GetComponentsInChildren<XScrollList>().ForEach(static list => list.Clear());
                Step();
                page.gameObject.SetActive(true);
                page.Show(true);
                if (page.gameObject.FindDeep("Next") is { } next && IsTappable(next) && Cover(next) is { } cover)
                    Errors.Add($"{cover} lies over {PathOf(next)} while there is nothing to list");
                page.Show(false);
            }
            Screens.ResetAllUI();
            GoBack();
            Show(sample);
        }

        /// <summary>
        /// Taps a button in its middle. What lies on it may have an answer of its own; what has none must not keep the tap for itself.
        /// </summary>
        void Press(GameObject button)
        {
            // The city may still be on its way to what was tapped last.
            for (var i = 0; !Touches.Enabled && i < MostFrames; i++)
                Step();
            var (at, under) = Reach(button);
            // He has seen what came of the last tap.
            while (LastClick.Covers(at))
                Step();
            var told = Log.Count;
            // He may log out by this tap.
            var (words, lord) = (WordsOn(button), TheLord);
            var (spent, goods, start) = (lord.DiamondsSpent, GoodsOf(lord), Time.RealNow);
            var heard = new HashSet<GameObject>();
            // What has an answer of its own may stand on a button.
            var isHit = under == button || under is not null && under.IsInside(button) && under.GetComponent<Listener>()?.Click is null;
            Touches.Clicked += Hear;
            if (isHit)
                Click(at);
            else
                Touches.Click(button);
            Touches.Clicked -= Hear;
            if (!heard.Contains(button))
                Errors.Add($"{under!.Name} keeps its taps");
            Settle();
            ComparePrice(words, lord.DiamondsSpent - spent);
            // Where nobody was asked and the same button lies there still, another click only turns back what the first one did.
            if (isHit && (Log.Count > told || Touches.Under(at) != under))
            {
                // What costs diamonds must also bear a slow hand. The answer may take longer than any double click.
                if (Taken(goods, GoodsOf(lord)).Count > 0)
                {
                    var costsDiamonds = lord.DiamondsSpent > spent;
                    var left = start + (costsDiamonds ? SlowDoubleClick : DoubleClick) - Time.RealNow;
                    if (left < 0)
                        return;
                    if (costsDiamonds)
                        Step((float)left);
                }
                ClickAgain(at, lord);
            }

            void Hear(GameObject clicked) => heard.Add(clicked);
        }

        /// <summary>The rest of a double click costs nothing, whatever lies there by now, unless it is made for quick taps.</summary>
        void ClickAgain(Vector2 at, Crownmere.Server.Player lord)
        {
            var (before, hit) = (GoodsOf(lord), default(GameObject));
            Touches.Clicked += Hear;
            Click(at);
            Touches.Clicked -= Hear;
            if (hit is null)
                return;
            Settle();
            if (!hit.Components.Any(static part => part is ITouched { IsQuick: true })
                && Taken(before, GoodsOf(lord)) is { Count: > 0 } paid)
                Errors.Add($"a second click, on {PathOf(hit)}, takes {string.Join(", ", paid)}");

            void Hear(GameObject clicked) => hit ??= clicked;
        }

        void Click(Vector2 at)
        {
            Touches.Down(0, at.X, at.Y);
            Touches.Up(0, at.X, at.Y);
            Step();
        }

        /// <summary>What may be spent.</summary>
        static Dictionary<string, long> GoodsOf(Crownmere.Server.Player lord) =>
            ((string[])["user_info.score", "bagView.item_list"]).SelectMany(place => lord.State.GetTree(place))
                .ToDictionary(static good => good.Key, static good => Convert.ToInt64(good.Value));

        static List<string> Taken(Dictionary<string, long> before, Dictionary<string, long> after) =>
            [.. before.Keys.Where(good => after.GetValueOrDefault(good) < before[good])];

        /// <summary>A price that a button names is what the purchase behind it costs.</summary>
        void ComparePrice(List<string> words, long spent)
        {
            if (Screens.GetUI("CheckoutUI") is { Active: true } checkout && words.Exists(static word => Price().IsMatch(word))
                && !words.Contains(Text(checkout, "Price")))
                Errors.Add($"{string.Join(' ', words)} costs {Text(checkout, "Price")}");
            if (spent > 0 && words.Exists(static word => Number().IsMatch(word)) && !words.Contains(XUtil.ToFormatString(spent, 1)))
                Errors.Add($"{string.Join(' ', words)} costs {spent} diamonds");
        }

        static List<string> WordsOn(GameObject button) =>
            button.GetComponentsInChildren<Label>().ConvertAll(static label => Markup.Strip(label.Text));

        static bool IsSwitch(Component part) => part is Switch or Toggle { Group: 0, IsEnabled: true };

        static bool IsOn(Component control) => control is Switch { IsOn: true } or Toggle { Value: true };

        [GeneratedRegex(@"\d[.,]\d\d$")]
        private static partial Regex Price();

        [GeneratedRegex(@"^[\d,]+$")]
        private static partial Regex Number();
    }
}
