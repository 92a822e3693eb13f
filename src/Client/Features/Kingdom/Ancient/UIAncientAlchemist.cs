namespace Crownmere;

/// <summary>The alchemist's fair of the ancient realm.</summary>
public sealed class UIAncientAlchemist() : AlchemistScreen(BakeMaster.Ancient)
{
    protected override string Rules => "AncientAlchemieRule";

    public static void Show() => Open(BakeMaster.Ancient);
}

/// <summary>The rewards of its levels.</summary>
public sealed class UIAncientAlchemistLevelAward() : AlchemistLevels(BakeMaster.Ancient);

/// <summary>The lords who are there.</summary>
public sealed class UIAncientAlchemistLevelRank() : AlchemistRanking(BakeMaster.Ancient);

/// <summary>Bakes cakes for it.</summary>
public sealed class UIAncientAlchemistMessageBox() : AlchemistCakes(BakeMaster.Ancient);
