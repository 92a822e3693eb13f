namespace Crownmere.Tests;

/// <remarks>
/// Lists give their rows to other things when the player chooses another tab or scrolls. Such a row must look as a new one would.
/// </remarks>
public sealed partial class ScreenTour
{
    public sealed partial class Game
    {
        /// <summary>Rows of more tabs would take too long to try each after each other one.</summary>
        const int Few = 5;

        void CompareRows(string sample)
        {
            var name = Samples.ScreenOf(sample);
            if (Screens.GetUI(name) is not { Active: true } screen)
                return;
            CompareLongRows(screen);
            var groups = TabsOf(screen).Where(static tabs => tabs.Count > 1).ToList();
            groups.ForEach(CompareTabs);
            // Some lists are filled only when the screen opens.
            if (groups.Count > 0)
            {
                Screens.ResetAllUI();
                GoBack();
                Show(sample);
            }

            void CompareTabs(List<GameObject> tabs)
            {
                var fresh = new Dictionary<GameObject, Dictionary<string, List<string>>>();
                var last = tabs[^1];
                foreach (var tab in tabs)
                {
                    if (!ChooseAnew(tab))
                        return;
                    CompareLongRows(screen);
                    last = tab;
                }
                var before = RowsOf(screen, hiddenToo: true);
                foreach (var tab in EachAfterEach(tabs).TakeWhile(Choose))
                {
                    var used = RowsOf(screen);
                    // There may be news since then.
                    if (Leftovers(fresh[tab], used, Before).Any() && ChooseAnew(tab))
                        Errors.AddRange(Leftovers(fresh[tab], used, Before).Select(fault => $"{fault}, on the tab {tab.Name}"));
                    before = RowsOf(screen, hiddenToo: true);
                    last = tab;
                }

                List<string> Before(string row) => before.GetValueOrDefault(row) ?? [];

                // The tab that shows already may not fill its list again, so it is left and chosen once more.
                bool ChooseAnew(GameObject tab)
                {
                    if (!Choose(last))
                        return false;
                    foreach (var list in ListsOf(screen))
                        list.Clear();
                    var isThere = Choose(tab);
                    if (isThere)
                        fresh[tab] = RowsOf(screen);
                    return isThere;
                }
            }

            bool Choose(GameObject tab)
            {
                if (!tab.IsAlive() || !tab.Active)
                    return false;
                Touches.Click(tab);
                Step();
                Settle();
                GoBack(name);
                return screen.IsAlive() && screen.Active;
            }
        }

        /// <summary>A way on which each tab comes once after each other one; where there are many, only after its neighbours.</summary>
        static IEnumerable<GameObject> EachAfterEach(List<GameObject> tabs)
        {
            if (tabs.Count > Few)
                return tabs.Concat(tabs.AsEnumerable().Reverse());
            return tabs.SelectMany((one, i) => tabs.Skip(i + 1).SelectMany(other => (GameObject[])[one, other])).Append(tabs[0]);
        }

        /// <summary>Long lists fill their rows at any time.</summary>
        void CompareLongRows(GameObject screen)
        {
            foreach (var list in screen.GetComponentsInChildren<XScrollList>())
            {
                var (view, count) = (list.gameObject.GetComponentInParent<ScrollView>(), list.totalCount);
                view.ScrollSmooth(1, 1, true);
                Step();
                var before = RowsOf(list.gameObject, hiddenToo: true).Values.SelectMany(static face => face).ToList();
                view.ScrollSmooth(0, 0, true);
                Step();
                var used = RowsOf(list.gameObject);
                list.Clear();
                list.Resize(count);
                Step();
                Errors.AddRange(Leftovers(RowsOf(list.gameObject), used, _ => before));
            }
        }

        /// <param name="fresh">The rows as new ones show the same.</param>
        /// <param name="used">The rows that showed something else before.</param>
        /// <param name="before">What that was, hidden things too.</param>
        static IEnumerable<string> Leftovers(
            Dictionary<string, List<string>> fresh, Dictionary<string, List<string>> used, Func<string, List<string>> before)
        {
            foreach (var (row, face) in used)
            {
                if (!fresh.TryGetValue(row, out var wanted))
                    continue;
                // Whatever else differs is news.
                var left = face.Except(wanted).Intersect(before(row)).ToList();
                if (left.Count > 0)
                    yield return $"{row} still shows {string.Join(' ', left)}";
                else if (!face.Except(wanted).Any() && wanted.Except(face).Except(before(row)).ToList() is { Count: > 0 } hidden)
                    yield return $"{row} still hides {string.Join(' ', hidden)}";
            }
        }

        static IEnumerable<XList> ListsOf(GameObject screen) => screen.GetComponentsInChildren<XList>()
            .Where(static list => list.gameObject.GetComponentInParent<ButtonGroup>() is null
                && list.gameObject.GetComponentInParent<UICenterXListExtend>() is null);

        /// <summary>All rows of tabs that show.</summary>
        static IEnumerable<List<GameObject>> TabsOf(GameObject screen) =>
            screen.GetComponentsInChildren<UIToggleEx>().Select(static tabs => (tabs.tabRoot ?? tabs.gameObject).Children.ToList())
                .Concat(screen.GetComponentsInChildren<UICenterXListExtend>()
                    .Select(static strip => strip.toggleList!.Select(static tab => tab.gameObject).ToList()))
                .Select(static tabs => tabs.FindAll(IsTappable));

        /// <summary>What the rows of all lists show, by their places, since some have names of their own.</summary>
        static Dictionary<string, List<string>> RowsOf(GameObject screen, bool hiddenToo = false)
        {
            var rows = new Dictionary<string, List<string>>();
            foreach (var list in screen.GetComponentsInChildren<XList>())
                foreach (var (place, row) in list.Index())
                    rows[$"{PathOf(list.gameObject)}/{place}"] = FaceOf(row.gameObject, hiddenToo);
            foreach (var row in screen.GetComponentsInChildren<XScrollList>().SelectMany(static list => list))
                rows[PathOf(row.gameObject)] = FaceOf(row.gameObject, hiddenToo);
            return rows;
        }
    }
}
