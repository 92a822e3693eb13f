/*
 * Checks how the notation of tables is worked out into plain JSON, and how damage in it is
 * reported. Two theories hand text straight to TableText.Read and look at the JSON or at the
 * message of the TableException. The test with files first lets TableFiles.Read gather a table
 * from a temporary folder, and passes what it returns to the same TableText.Read.
 */
namespace Crownmere.Tests.Data;

public sealed class TableTextTests
{
    /// <summary>
    /// The whole text is compared, so the order of rows and columns counts too: a row stands where
    /// it is first named, as S2 before S1. Names that begin with an underscore serve formulas and
    /// "like" but are left out of the result. An inherited formula is worked out in the row that
    /// takes it, so _f = 5 in B gives 5 and 10 where A has 1 and 2. A power binds before a minus
    /// sign: -2^2 + 10/4 is -1.5, times 2 is -3, less 3 is -6.
    /// </summary>
    [Theory]
    [InlineData("""{ "1..3": { "a": "=n^2" }, "2..3": { "b": "=a+1" } }""", """{"1":{"a":1},"2":{"a":4,"b":5},"3":{"a":9,"b":10}}""")]
    [InlineData("""{ "S1..7 by 3": "=n/2" }""", """{"S1":0.5,"S4":2,"S7":3.5}""")]
    [InlineData("""{ "_m": { "a": "=n" }, "S2": { "b": 1 }, "S1..2": { "like": "_m" } }""", """{"S2":{"a":2,"b":1},"S1":{"a":1}}""")]
    [InlineData("""{ "*": { "a": 1, "r": { "x": 1 } }, "A": { "r": { "y": 2 } }, "B": { "a": 2 } }""",
        """{"A":{"a":1,"r":{"x":1,"y":2}},"B":{"a":2,"r":{"x":1}}}""")]
    [InlineData("""{ "_m": { "_f": 1, "1..2": { "a": "=_f*n" } }, "A": { "like": "_m" }, "B": { "like": "A", "_f": 5 } }""",
        """{"A":{"1":{"a":1},"2":{"a":2}},"B":{"1":{"a":5},"2":{"a":10}}}""")]
    [InlineData("""{ "A": { "late": "=r.x", "r": { "x": "=early" }, "early": 7 } }""", """{"A":{"late":7,"r":{"x":7},"early":7}}""")]
    [InlineData("""{ "5..6": { "_q": "=n", "1..2": { "a": "=10*_q+n" } } }""",
        """{"5":{"1":{"a":51},"2":{"a":52}},"6":{"1":{"a":61},"2":{"a":62}}}""")]
    [InlineData("""{ "A": { "1..2": { "t": "{id}_{n} {0} {round(n*2.6)}%" } } }""",
        """{"A":{"1":{"t":"A_1 {0} 3%"},"2":{"t":"A_2 {0} 5%"}}}""")]
    [InlineData("""{ "A1..2": { "_kind": "ORE", "need": { "{_kind}{n}": "=3*n" } } }""",
        """{"A1":{"need":{"ORE1":3}},"A2":{"need":{"ORE2":6}}}""")]
    [InlineData("""{ "A": { "l": ["T1..3", "x"], "i": [1, "=1+1"], "o": [{ "a": "=2" }] } }""",
        """{"A":{"l":["T1","T2","T3","x"],"i":[1,2],"o":[{"a":2}]}}""")]
    [InlineData("""{ "A": { "v": "=if(2 >= 3, 1, -2^2 + 10/4) * max(1, 2) - min(3, (1+1)*4)" } }""", """{"A":{"v":-6}}""")]
    [InlineData("""{ "A": { "v": "=tidy(1234)", "w": "=tidy(87654321)", "x": "=tidy(41.6)", "y": "=floor(-0.5)" } }""",
        """{"A":{"v":1250,"w":87500000,"x":42,"y":-1}}""")]
    public void Notation_is_worked_out(string written, string meant) => Assert.Equal(meant, TableText.Read("t", written).ToString());

    /// <summary>
    /// Places are told as they are after ranges and "like" are applied: 1/(n-2) in "1..3" fails
    /// only at n = 2, hence column 2.a, and a bad formula from _m is blamed on A1, which takes it.
    /// </summary>
    [Theory]
    [InlineData("{\n \"A\": {,} }", "Table shop, line 2")]
    [InlineData("[1]", "no rows")]
    [InlineData("""{ "B7": { "3": { "cost": { "W": "=2*prise" } } } }""", "row B7, column 3.cost.W: there is no column \"prise\"")]
    [InlineData("""{ "B7": { "1..3": { "a": "=1/(n-2)" } } }""", "row B7, column 2.a")]
    [InlineData("""{ "A": { "a": "=2*(3" } }""", "row A, column a")]
    [InlineData("""{ "A": { "a": "=b", "b": "=a" } }""", "from itself")]
    [InlineData("""{ "A": { "like": "B" }, "B": { "like": "A" } }""", "row A")]
    [InlineData("""{ "A": { "1..999999999": 1 } }""", "row A, column 1..999999999")]
    [InlineData("""{ "_m": { "a": { "b": "=2*n" } }, "A1": { "like": "_m" } }""", "row A1, column a.b: \"n\"")]
    public void Damage_is_told_with_its_place(string written, string told)
    {
        var failure = Assert.Throws<TableException>(() => TableText.Read("shop", written));
        Assert.Contains("shop", failure.Message);
        Assert.Contains(told, failure.Message);
    }

    [Fact]
    public void Features_add_to_a_table_in_files_of_their_own()
    {
        var folder = Directory.CreateTempSubdirectory("tables").FullName;
        try
        {
            File.WriteAllText(Path.Combine(folder, "shop.json"), """{ "*": { "open": 0 }, "A": { "price": 5 }, "MAIL": { "open": 2 } }""");
            Directory.CreateDirectory(Path.Combine(folder, "shop"));
            File.WriteAllText(Path.Combine(folder, "shop/Mail.json"), """{ "MAIL": { "open": 1 }, "M1": { "like": "A" } }""");
            // M1 stands in both files, each with its own "like". The two add up: open and price
            // come by way of A, fresh from _new.
            File.WriteAllText(Path.Combine(folder, "shop/News.json"), """{ "_new": { "fresh": 1 }, "M1": { "like": "_new" } }""");
            Assert.Equal("""{"A":{"open":0,"price":5},"MAIL":{"open":1},"M1":{"open":0,"price":5,"fresh":1}}""",
                TableText.Read("shop", TableFiles.Read(folder, "shop")!).ToString());

            File.WriteAllText(Path.Combine(folder, "shop/Mail.json"), "{\n \"M1\": {,} }");
            var damage = Assert.Throws<TableException>(() => TableText.Read("shop", TableFiles.Read(folder, "shop")!));
            // The line is counted within the added file, not within the table as a whole.
            Assert.Contains(Path.Combine("shop", "Mail.json") + ", line 2", damage.Message);
            Assert.Null(TableFiles.Read(folder, "none"));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Unbounded recursion over these 100,000 brackets would overflow the stack, which ends the
    /// whole test process and can't be caught, so the reader must give up with a TableException
    /// before that.
    /// </summary>
    [Fact]
    public void Hopeless_nesting_is_refused() =>
        Assert.Throws<TableException>(() => TableText.Read("t", $$"""{ "A": "={{new string('(', 100_000)}}1" }"""));
}
