using System.Text.RegularExpressions;

namespace Crownmere.Tests;

/// <remarks>What a tap does, where a player's finger comes down.</remarks>
public sealed partial class ScreenTour
{
    public sealed partial class Game
    {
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

        /// <summary>
        /// Taps a button in its middle. What lies on it may have an answer of its own; what has none must not keep the tap for itself.
        /// </summary>
        void Press(GameObject button)
        {
            var under = Reach(button).Under;
            // He may log out by this tap.
            var (words, lord) = (WordsOn(button), Lord);
            var spent = lord.DiamondsSpent;
            var heard = new HashSet<GameObject>();
            var isPart = under is not null && under.IsInside(button) && under.GetComponent<Listener>()?.Click is null;
            Touches.Clicked += Hear;
            Touches.Click(isPart ? under! : button);
            Touches.Clicked -= Hear;
            if (!heard.Contains(button))
                Errors.Add($"{under!.Name} keeps its taps");
            Step();
            Settle();
            ComparePrice(words, lord.DiamondsSpent - spent);

            void Hear(GameObject clicked) => heard.Add(clicked);
        }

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
