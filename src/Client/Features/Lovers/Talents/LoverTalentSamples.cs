namespace Crownmere;

/// <summary>Lovers who study.</summary>
sealed class LoverTalentSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["LoverTalentNewUI"] = static () => UILoverTalentNew.Show("MM1"),
        ["LoverTalentNewUI decision"] = static () =>
        {
            var change = new JsonTree();
            foreach (var (talent, number) in LoverTalentController.TalentsOf("MM4").Select(static (talent, number) => (talent.Id, number)))
                change[talent] = JsonTree.Create("new_num", 0.004f - number * 0.0021f, "power", 80 - number * 42);
            LoverTalentController.SetHeroTalentAddData("MM4", change);
            UILoverTalentNew.Show("MM4");
        },
    };
}
