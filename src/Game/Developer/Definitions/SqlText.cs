using System.Text;

namespace Velmor.Developer;

/// <summary>Definitions as statements for a database that keeps them as JSON in the column <c>meta</c>.</summary>
internal static class SqlText
{
    public static string Update(string table, IEnumerable<(int Id, string Json)> definitions)
    {
        var text = new StringBuilder();
        foreach (var (id, json) in definitions)
            text.Append($"UPDATE {table} SET meta = {Literal(json)} WHERE id = {id};\n");
        return text.ToString();
    }

    public static string Literal(string text) => $"'{text.Replace("'", "''")}'";
}
