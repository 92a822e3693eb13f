namespace Crownmere;

/// <summary>What a team is formed for.</summary>
public enum enBattleType { none, mainLine, arena, wall_define, arena_define }
