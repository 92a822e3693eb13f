namespace Crownmere;

/// <summary>Above their last level buildings grow by stars, each of which takes some steps.</summary>
static class BuildingStars
{
    public const int LastLevel = 30, StarSteps = 10;
}
