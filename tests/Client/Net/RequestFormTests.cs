/*
 * Carries out game actions and compares what was sent, or what came of it, with the expected text.
 * The cases form a table that is compared as a whole, and they share one game, so a case finds the
 * state that those above it left behind. Many cases return the sent fields together with the value
 * that the game holds afterwards. A separate theory covers the two shapes in which grades of
 * soldiers arrive.
 */
namespace Crownmere.Tests;

/// <summary>What the game asks for has the form in which any server reads it. Each call stands beside what goes over the wire.</summary>
public sealed class RequestFormTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Requests_have_the_form_that_servers_read()
    {
        GoHome();
        const string Lady = "GU_2_501";
        const string Profile = "HeroAction.setHeroMarchProfile", March = "REQ_MARCH_OUT";
        // Expected texts are built from this lord, so both are read before the table. The cell is
        // the one next to the city.
        var (lord, cell) = (Game.Lord.head, JsonTree.Create("k", Game.Lord.k, "x", Game.Lord.x + 1, "y", Game.Lord.y));
        (string Expected, Func<string> Ask)[] cases =
        [
            ($$"""1 ["{{lord}}"] {"S1":5} 0 {"g_id":2,"e_id":0,"f_id":0} {{lord}}""", () =>
            {
                // Lists and trees are expected as JSON text within their field, and numbers as
                // plain digits.
                Do(cb => Game.Heroes.SetHeroMarchProfile(1, [lord], JsonTree.Create("S1", 5),
                    JsonTree.Create("g_id", 2, "e_id", 0, "f_id", 0), cb));
                return Asked(Profile, "id", "heroList", "soliderList", "isClear", "format", "lord");
            }),
            ("1 [] {} 1 - -", () =>
            {
                // Clearing goes through the same action as saving: the lists are sent empty rather
                // than left out, and isClear turns from 0 to 1.
                Do(static cb => Game.Heroes.ClearHeroMarchProfile(1, cb));
                return Asked(Profile, "id", "heroList", "soliderList", "isClear", "format", "lord");
            }),
            ("lord hero soldier geniusPageId equipPageId soldierFormationId", () =>
            {
                // Filled only when the window hands over the chosen army. If the callback never
                // came, the empty text would fail the comparison. Just the keys and their order
                // are checked, not the values.
                var army = "";
                UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_OCCUPY, cell, MAP_TP.NULL, chosen => army = string.Join(' ', chosen.GetKeys()));
                Settle();
                Tap("SelectSoldier");
                Tap("BattleBtn");
                return army;
            }),
            ("""[{"k":"R","v":0},{"k":"S","v":0},{"k":"W","v":1000},{"k":"I","v":0},{"k":"G","v":0}]""", () =>
            {
                UITransportResources.Show(cell);
                Settle();
                // One resource is set, yet all five are expected in the request, with 0 for the
                // untouched ones and in a fixed order.
                Elements.Find(Screens.FindUI("TransportResourcesUI"), "W").GetWidget<XNumSelectProcessBar>("amount").SetNum(1000);
                Tap("TransportBtn");
                return Asked(March, "resources");
            }),
            ("False True", () =>
            {
                UIWarFever.Show(UIWarFever.STATE.CONFIRM);
                // Read before anything settles: the window isn't active right after Show, and
                // becomes so only as frames pass. Hence "False True".
                var isOpen = Screens.IsUIActive("WarFeverUI");
                Settle();
                return $"{isOpen} {Screens.IsUIActive("WarFeverUI")}";
            }),
            ("1 1", () =>
            {
                // The first 1 is what was sent and the second what the game holds after the
                // answer, so a switch that was sent but not taken over would show.
                Do(static cb => Game.Church.OpenHighReplace(1, cb));
                return $"{Asked("ChurchAction.openHighReplace", "open")} {Player.GetInt("churchView.replace_switch")}";
            }),
            ("Greetings Well met 1", () =>
            {
                Do(static cb => Game.Alliance.WriteEmailToOtherPlayer("Greetings", "Well met", Lady, cb));
                // The type is expected as 1, though the call doesn't name it.
                return Asked("MailAction.writemMail", "title", "content", "tp");
            }),
            (Lady, () => Do(static cb => Game.Alliance.ViewOtherPlayerInfo(Lady, cb))!.GetString("lord_data.uidk")),
            ("1 1", () =>
            {
                Do(static cb => TransportCart.Own.Choose(1, cb));
                return $"{Asked("TaskAction.setQTransportABType", "abtype")} {TransportCart.Own.View.GetInt("ab_state")}";
            }),
            ("1 1", () =>
            {
                Do(static cb => Game.Activities.SetIntegralStoreABType(1, cb));
                return $"{Asked("TaskAction.setPointStoreABType", "abtype")} {Player.GetInt("pointStoreView.ab_state")}";
            }),
            ("2 2", () =>
            {
                // The tarot is finished before a reward is chosen, and the reward sent, 2, must
                // then also stand in the player's data.
                Do(static cb => Game.Activities.TarotFinsh("1", cb));
                Do(static cb => Game.Activities.SetDivineReward("2", cb));
                return $"{Asked("EventAction.setDivineReward", "id")} {Player.GetInt("divine_view.reward_id")}";
            }),
        ];
        // The asking is lazy: each case runs as the comparison reaches it, so the order of the
        // table is the order in which the game is played.
        Assert.Equal(cases.Select(static one => one.Expected), cases.Select(static one => one.Ask()));
    }

    /// <summary>
    /// A list is turned into a tree keyed by position, so [3,4] becomes {"0":3,"1":4}; a tree stays
    /// as it is, and a reply without a list gives null.
    /// </summary>
    [Theory]
    [InlineData("""{"list":[3,4]}""", """{"0":3,"1":4}""")]
    [InlineData("""{"list":{"0":3}}""", """{"0":3}""")]
    [InlineData("""{"info":{"status":1}}""", null)]
    public void Grades_of_soldiers_come_as_a_list_or_by_their_places(string reply, string? grades) =>
        Assert.Equal(grades, AutoCollectController.GradesIn(JsonTree.Parse(reply)!)?.ToString());
}
