using Hollowmarch.Engine;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

public sealed class StageMapLoaderTests : IDisposable
{
    private readonly DirectoryInfo content = Directory.CreateTempSubdirectory("maps-");
    private readonly HeadlessHost host;

    public StageMapLoaderTests()
    {
        host = new HeadlessHost(options: new AppOptions("maps") { ContentPath = content.FullName });
        Write("Tilesets/ground.tsx", """
            <tileset>
             <tile id="0"><properties><property name="id" value="a"/></properties></tile>
             <tile id="1"><properties><property name="id" value="b"/></properties></tile>
             <tile id="2"><properties><property name="other" value="x"/><property name="id" value="c"/></properties></tile>
            </tileset>
            """);
        Write("Tilesets/fog.tsx", """
            <tileset>
             <tile id="0"><properties><property name="index" value="3"/></properties></tile>
             <tile id="1"><properties><property name="premium_land" value="1"/><property name="index" value="4"/></properties></tile>
            </tileset>
            """);
    }

    public void Dispose()
    {
        host.Dispose();
        content.Delete(recursive: true);
    }

    [Fact]
    public void The_last_row_of_the_file_is_the_first_of_the_board()
    {
        Write("Stages/rows.tmx", Map("""
            <layer name="Ground"><data><tile gid="1"/><tile gid="2"/><tile gid="3"/><tile gid="2"/><tile/><tile gid="2147483650"/></data></layer>
            <layer name="Fog"><data><tile gid="10"/><tile gid="11"/></data></layer>
            <layer name="Fog"><data><tile gid="x"/><tile gid="10"/></data></layer>
            """));

        var map = StageTileMapLoader.Load("rows", reload: false);

        Assert.Equal(new Vector2Int(3, 2), map.size);
        // The id of the third tile is not its first property, and the last cell is turned.
        Assert.Equal(["b", null, null, "a", "b", null], Cells().Select(tile => tile.id));
        Assert.Equal([3, 0, 0, 3, 4, 0], Cells().Select(tile => tile.fogIndex));
        Assert.Equal([-1, 0, 0, -1, 1, 0], Cells().Select(tile => tile.premiumLand));
        Assert.Same(map, StageTileMapLoader.Load("rows", reload: false));

        IEnumerable<StageGameStateSystem.Tile> Cells() =>
            EntityGrid.GetGridPositions(Vector2Int.Zero, map.size).Select(cell => map.tiles[cell.x, cell.y]);
    }

    [Fact]
    public void A_tile_may_stand_on_the_board_and_among_the_helpers()
    {
        Write("Stages/shared.tmx", Map("""
            <layer name="Object"><data><tile gid="2"/></data></layer>
            <objectgroup name="Helpers"><object gid="2" x="64" y="64" width="64" height="64"/></objectgroup>
            """));

        var map = StageTileMapLoader.Load("shared", reload: false);

        Assert.Equal("b", map.objects[0, map.size.y - 1]);
        Assert.Equal("b", Assert.Single(map.helpers).id);
    }

    /// <summary>Helpers and shapes in the object layers are notes of whoever draws the map.</summary>
    [Fact]
    public void Only_pictures_stand_in_the_landscape()
    {
        Write("Stages/notes.tmx", Map("""
            <objectgroup name="Helpers"><object gid="2" x="64" y="64" width="64" height="64"/></objectgroup>
            <objectgroup name="Notes"><object x="64" y="64" width="10" height="10"/><object x="1" y="1"><point/></object></objectgroup>
            """));

        Landscape.Register();

        Assert.Empty(Templates.Load("Scenes/notes")!.Instantiate().GetAllInChildren<SpriteRenderer>());
    }

    [Fact]
    public void A_map_cannot_name_other_files()
    {
        Write("secret.txt", "a");
        Write("Stages/outside.tmx", "<!DOCTYPE map [<!ENTITY e SYSTEM \"../../secret.txt\">]>" + Map("<layer name=\"&e;\"/>"));

        var error = Assert.Throws<InvalidDataException>(() => StageTileMapLoader.Load("outside", reload: false));
        Assert.Equal("Data/Stages/outside: a map may have no DOCTYPE line", error.Message);
    }

    [Theory]
    [InlineData("<map>", "Data/Stages/odd: Unexpected end of file")]
    [InlineData("<map height=\"2\"/>", "Data/Stages/odd: the map has no width")]
    [InlineData("<map infinite=\"1\"/>", "Data/Stages/odd: the map is infinite")]
    [InlineData("<map><tileset firstgid=\"1\"/></map>", "Data/Stages/odd: a tileset is embedded")]
    [InlineData("<map><layer name=\"Fog\"><data encoding=\"csv\">1,2</data></layer></map>", "Data/Stages/odd: the layer Fog is not stored as XML")]
    public void A_map_that_cannot_be_read_says_why(string map, string reason)
    {
        Write("Stages/odd.tmx", map);

        Assert.StartsWith(reason, Assert.ThrowsAny<Exception>(() => StageTileMapLoader.Load("odd", reload: false)).Message);
    }

    private static string Map(string layers) => $"""
        <map width="3" height="2" tilewidth="64" tileheight="64">
         <tileset firstgid="1" source="../Tilesets/ground.tsx"/><tileset firstgid="10" source="../Tilesets/fog.tsx"/>
         {layers}
        </map>
        """;

    private void Write(string path, string text)
    {
        var file = new FileInfo(Path.Combine(content.FullName, "Data", path));
        file.Directory!.Create();
        File.WriteAllText(file.FullName, text);
    }
}
