/*
 * Fills the player's data with made-up passes and carts and opens their screens on them. Screens
 * maps a name to an action that goes through Open or ShowCart; these write the data first and show
 * the screen last, so that it finds the sample in place. Times count from Now, so a sample is in
 * its running phase whenever it is opened.
 */
namespace Crownmere;

/// <summary>Passes on their fourth day: some levels are reached, some tasks are done.</summary>
sealed class PassSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["TransportCartUI"] = static () => ShowCart(TransportCart.Own, 0, "TransportCartUI"),
        ["TransportCartUI pass"] = static () => ShowCart(TransportCart.Own, 1, "TransportCartUI"),
        ["AncientTransportCartUI"] = static () => ShowCart(TransportCart.Ancient, 0, "AncientTransportCartUI"),
        ["HeroPassUI"] = static () => Open(EventPass.Hero, 0, 1, static () => ShowHeroes(1)),
        ["HeroPassUI trials"] = static () => Open(EventPass.NewHero, 0, 2, static () => ShowHeroes(2)),
        ["EmpirePioneerUI"] = static () => Open(EventPass.Pioneer, 1, 1, ShowPioneers),
        ["AncientEmpirePioneerUI"] = static () =>
            Open(EventPass.AncientPioneer, 1, 1, static () => UIMgr.instance.ShowUI("AncientEmpirePioneerUI")),
        ["EmpirePioneerUI plans"] = static () => Open(EventPass.Pioneer, 0, 1, ShowPioneers),
    };

    /// <summary>
    /// The actType goes with the pass that Open has filled: 1 with Hero, 2 with NewHero.
    /// </summary>
    static void ShowHeroes(int actType) => UIMgr.instance.ShowUI("HeroPassUI", JsonTree.Create("actType", actType));

    static void ShowPioneers()
    {
        UICelebration.Show("");
        // View is read here, at the time of the call, when Open has already written the sample.
        UIEmpirePioneer.Show(EventPass.Pioneer.View);
        CelebrationSamples.Mark("EmpirePioneer");
    }

    /// <summary>
    /// The card changes the rewards too: 0 gives the values 1, 1, 0 and 1 gives 3, 1, 1.
    /// </summary>
    static void ShowCart(TransportCart cart, int card, string screen)
    {
        Player.UpdatePropertySet(new()
        {
            [cart.Place] = JsonTree.Create(
                "set", JsonTree.Create("start_time", Now - 3 * Span.Day, "end_time", Now + 3 * Span.Day, "prize_time", Now + 4 * Span.Day),
                "card", card, "score", 240, "alliance_score", 2160, "rank", 4,
                "reward", JsonTree.Create("1", 1 + 2 * card, "2", 1, "3", card),
                "task", JsonTree.Create("1", JsonTree.Create("val", 5, "num", 1), "2", JsonTree.Create("val", 26000),
                    "3", JsonTree.Create("val", 1), "5", JsonTree.Create("val", 2))),
        });
        UIMgr.instance.ShowUI(screen);
    }

    /// <summary>
    /// The plan goes into ab_state, so 0 leaves a pass with plans unchosen: abtype offers plan 1,
    /// and the first part of "task" stays empty. A pass without plans gets that part filled even
    /// with 0. The card serves both as can_buy and as the state of the two entries there. As
    /// stat.4.1 is 1, IsQualified holds.
    /// </summary>
    static void Open(EventPass pass, int plan, int card, Action show)
    {
        Player.UpdatePropertySet(new()
        {
            [pass.Place] = JsonTree.Create(
                "activity", JsonTree.Create(
                    "start_time", Now - 3 * Span.Day, "reward_time", Now + 4 * Span.Day, "end_time", Now + 6 * Span.Day),
                "can_buy", card, "score", 320, "ab_state", plan, "abtype", 1, "paynum", 94,
                "task", JsonTree.Create(
                    "1", plan == 0 && pass.HasPlans ? new JsonTree() : JsonTree.Create("1", card, "2", card), "2", JsonTree.Create("1", 1)),
                "stat", JsonTree.Create(
                    "2", JsonTree.Create("1", 1, "2", 14, "3", 8, "4", 640, "5", 640),
                    "3", JsonTree.Create("1", 34, "2", 12, "3", 3), "4", JsonTree.Create("1", 1))),
        });
        show();
    }
}
