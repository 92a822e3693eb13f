/*
 * Compares the picture names in the content tables with what SpriteBook can find. One test walks
 * whole tables for known columns, others read the tables of pictures and words, and the last pins
 * down which names SpriteBook accepts. Failures are gathered as lists and compared with an empty
 * one, so a failed run names the rows at fault.
 */
namespace Crownmere.Tests;

/// <summary>Every picture that a table names can be painted.</summary>
public sealed class TableSpriteTests
{
    /// <summary>
    /// Only text under these keys is checked; a table that names its pictures in a column with
    /// another name needs that name added here.
    /// </summary>
    static readonly HashSet<string> s_columns = ["icon", "iconName", "head", "pic_key", "img"];

    [Fact]
    public void Tables_name_only_sprites_that_exist()
    {
        var missing = new List<string>();
        // A lord wears the face of a hero.
        var faces = TableText.Read("hero", File.ReadAllText(Path.Combine(ContentFolder.Locate("tables"), "hero.json")));
        foreach (var file in Directory.EnumerateFiles(ContentFolder.Locate("tables"), "*.json"))
        {
            var table = Path.GetFileNameWithoutExtension(file);
            Check(table, TableText.Read(table, File.ReadAllText(file)));
        }
        Assert.Equal([], missing);

        // Walks down through nested trees and builds the path on the way, so that an entry reads
        // table.row.column: name. Values that are not text, and empty texts, are passed over.
        void Check(string place, JsonTree tree)
        {
            foreach (var (key, value) in tree)
            {
                if (value is JsonTree inner)
                    Check($"{place}.{key}", inner);
                else if (s_columns.Contains(key) && value is string { Length: > 0 } name && !faces.ContainsKey(name)
                    // Some pictures have words on them.
                    && !SpriteBook.Has(name) && !SpriteBook.Has(name + "_English"))
                    missing.Add($"{place}.{key}: {name}");
            }
        }
    }

    /// <summary>
    /// Here the value of each row is itself a sprite name, whatever its key. The cast throws if a
    /// row holds a number or a tree.
    /// </summary>
    [Theory]
    [InlineData("picture")]
    [InlineData("item_picture")]
    public void The_kit_has_what_the_tables_of_pictures_name(string table) => Assert.Equal([],
        TableText.Read(table, TableFiles.Read(ContentFolder.Locate("tables"), table)!)
            .Where(static row => !SpriteBook.Has((string)row.Value!)).Select(static row => $"{row.Key}: {row.Value}"));

    /// <summary>
    /// A name with _hover or _pressed must have the width and height of the plain one. Where either
    /// of the two is not found there is nothing to compare, and the row passes.
    /// </summary>
    [Fact]
    public void No_picture_becomes_another_one_under_the_finger() => Assert.Equal([],
        TableText.Read("picture", TableFiles.Read(ContentFolder.Locate("tables"), "picture")!)
            .SelectMany(static row => new[] { "_hover", "_pressed" }.Select(state => (row.Key, Touched: row.Key + state)))
            .Where(static one => SpriteBook.Find(one.Touched) is { } touched && SpriteBook.Find(one.Key) is { } usual
                && (touched.Width, touched.Height) != (usual.Width, usual.Height)).Select(static one => one.Touched));

    /// <summary>
    /// A key of two words, "a b", asks for four sprites: btn_a, icon_a, btn_b and icon_b.
    /// </summary>
    [Fact]
    public void Each_word_in_a_name_has_a_button_and_a_pin() => Assert.Equal([],
        TableText.Read("picture_word", TableFiles.Read(ContentFolder.Locate("tables"), "picture_word")!)
            .SelectMany(static row => row.Key.Split(' ')).SelectMany(static word => new[] { "btn_" + word, "icon_" + word })
            .Where(static name => !SpriteBook.Has(name)));

    /// <summary>
    /// The last row ends like the third and is still unknown, so a familiar ending is not enough.
    /// If Has said yes to such names, the checks above could no longer find a missing picture.
    /// </summary>
    [Theory]
    [InlineData("btn_zhanzhengkuangre", true)]
    [InlineData("btn_lvdiduihao_pressed", true)]
    [InlineData("bubing_biao", true)]
    [InlineData("btn_dui", true)]
    [InlineData("nduing_biao", false)]
    public void Names_tell_what_is_on_a_picture(string name, bool known) => Assert.Equal(known, SpriteBook.Has(name));
}
