namespace Crownmere;

/// <summary>What a report of armies tells of.</summary>
public enum ReportKind
{
    Fight = 1, Hunt = 2, Rebels = 4, Scout = 7, Gathering = 8, Transport = 9, Scouted = 10, NobodyThere = 11, Souls = 276,
}
