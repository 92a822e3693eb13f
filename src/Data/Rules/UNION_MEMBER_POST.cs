namespace Crownmere;

/// <summary>The posts of an alliance's members, by the server's numbers; players call them R5 to R1.</summary>
public enum UNION_MEMBER_POST { MEMBER = 1, ELITE = 6, MANAGER = 7, DEPUTY_LEADER = 8, LEADER = 9 }
