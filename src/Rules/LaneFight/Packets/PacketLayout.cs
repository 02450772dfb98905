using System.Text;
using Velmor.Rules.LaneFight;

namespace Zurazar;

/// <summary>
/// Which fields an action carries, one behind the other without gaps, the lowest byte first. Writing, reading and the
/// check that nothing is missing all follow this one table.
/// </summary>
internal sealed class PacketLayout(params PacketField[] fields)
{
    private const int NameOffset = 2 * sizeof(int);

    private static readonly PacketField s_player = PacketField.Int(p => p.PlayerID, (p, value) => p.PlayerID = value);
    private static readonly PacketField s_unit = PacketField.Int(p => p.UnitID, (p, value) => p.UnitID = value);
    private static readonly PacketField s_enemyPlayer = PacketField.Int(p => p.EnemyPlayerID, (p, value) => p.EnemyPlayerID = value);
    private static readonly PacketField s_enemyUnit = PacketField.Int(p => p.EnemyUnitID, (p, value) => p.EnemyUnitID = value);
    private static readonly PacketField s_card = PacketField.Byte(p => p.CardID, (p, value) => p.CardID = value);
    private static readonly PacketField s_spawnPosition = PacketField.Vector(p => p.SpawnPosition, (p, value) => p.SpawnPosition = value);
    private static readonly PacketField s_spellPosition = PacketField.Vector(p => p.SpellPosition, (p, value) => p.SpellPosition = value);
    private static readonly PacketField s_spellType = PacketField.Int(p => (int)p.SpellType, (p, value) => p.SpellType = (SpellTypeE)value);
    private static readonly PacketField s_damage = PacketField.Float(p => p.DamageAmount, (p, value) => p.DamageAmount = value);

    private static readonly Dictionary<NetworkActionE, PacketLayout> s_layouts = new()
    {
        [NetworkActionE.Position] = new(
            s_player, s_unit,
            PacketField.Vector(p => p.UnitPosition, (p, value) => p.UnitPosition = value),
            PacketField.Flag(p => p.HasAttackTarget, (p, value) => p.HasAttackTarget = value)),
        [NetworkActionE.Rotation] = new(s_player, s_unit, PacketField.Float(p => p.UnitRotation, (p, value) => p.UnitRotation = value)),
        [NetworkActionE.Health] = new(s_player, s_unit, PacketField.Float(p => p.UnitHealth, (p, value) => p.UnitHealth = value)),
        [NetworkActionE.Condition] = new(
            s_player, s_unit,
            PacketField.Int(p => (int)p.ConditionType, (p, value) => p.ConditionType = (ConditionTypeE)value),
            PacketField.Float(p => p.ConditionDuration, (p, value) => p.ConditionDuration = value)),
        [NetworkActionE.Spell] = new(
            s_player, PacketField.Byte(p => p.SpellID, (p, value) => p.SpellID = value), s_spellType, s_spellPosition),
        [NetworkActionE.CardPlay] = new(s_player, s_card, s_spawnPosition),
        [NetworkActionE.UnitSpawnServer] = new(
            s_player, s_unit, s_card,
            PacketField.Int(p => (int)p.CardType, (p, value) => p.CardType = (CardTypeE)value), s_spawnPosition),
        [NetworkActionE.Dead] = new(s_player, s_unit, s_card),
        [NetworkActionE.Hit] = new(s_player, s_unit, s_damage),
        [NetworkActionE.Attack] = new(s_player, s_unit, s_enemyPlayer, s_enemyUnit, s_damage),
        [NetworkActionE.RequestPlayerID] = new(),
        [NetworkActionE.SendPlayerID] = new(s_player),
        [NetworkActionE.SpellSingleTarget] = new(s_player, s_unit, s_enemyPlayer, s_enemyUnit, s_spellType),
        [NetworkActionE.CardMove] = new(
            s_player, s_card, s_spawnPosition, s_enemyUnit,
            PacketField.Flag(p => p.AttackEnemy, (p, value) => p.AttackEnemy = value)),
        [NetworkActionE.CardReset] = new(s_player, s_card),
        [NetworkActionE.Energy] = new(s_player, PacketField.Byte(p => p.Energy, (p, value) => p.Energy = value)),
        [NetworkActionE.ServerReady] = new(),
        [NetworkActionE.ClientReady] = new(s_player),
        [NetworkActionE.SpellVisual] = new(s_player, s_spellType, s_spellPosition),
        [NetworkActionE.GameOver] = new(PacketField.Int(p => p.PlayerID, (p, value) => p.PlayerID = value, optional: true)),
        [NetworkActionE.PlayerUnits] = new([s_player, .. Enumerable.Range(0, 8).Select(Unit)]),
        [NetworkActionE.PlayerSpells] = new(s_player, SpellAt(0), SpellAt(1)),
        [NetworkActionE.EnergyBooster] = new(
            PacketField.Byte(p => p.EnergyScore1, (p, value) => p.EnergyScore1 = value),
            PacketField.Byte(p => p.EnergyScore2, (p, value) => p.EnergyScore2 = value),
            PacketField.Int(p => (int)p.EnergyStates, (p, value) => p.EnergyStates = (EnergyBooster.States)value) with
            {
                IsSet = p => p.EnergyStates != EnergyBooster.States.Error,
            }),
        [NetworkActionE.Surrender] = new(s_player),
        [NetworkActionE.EnemyName] = new(
            s_player, PacketField.Int(p => p.EnemyNameLength, (p, value) => p.EnemyNameLength = value) with
            {
                IsSet = p => p.EnemyNameLength > 0 && p.EnemyNameLength == Encoding.UTF8.GetByteCount(p.EnemyName),
            })
        {
            EndsWithName = true,
        },
        [NetworkActionE.PlayerHasNoUnits] = new(s_player),
        [NetworkActionE.OpponentDisconnected] = new(),
        [NetworkActionE.CallBomber] = new(
            s_player, s_card, s_spawnPosition, PacketField.Float(p => p.Range, (p, value) => p.Range = value)),
        [NetworkActionE.ChargeBomber] = new(s_player, s_card, PacketField.Flag(p => p.Charged, (p, value) => p.Charged = value)),
        [NetworkActionE.PlayerAvatar] = new(s_player, PacketField.Int(p => p.AvatarID, (p, value) => p.AvatarID = value)),
        [NetworkActionE.SendEmoji] = new(s_player, PacketField.Int(p => p.EmojiID, (p, value) => p.EmojiID = value)),
    };

    private readonly int _size = fields.Sum(f => f.Size);

    private bool EndsWithName { get; init; }

    public static PacketLayout? Of(NetworkActionE type) => s_layouts.GetValueOrDefault(type);

    public bool IsReady(PacketObject packet) => Array.TrueForAll(fields, f => f.IsSet(packet));

    public byte[] Write(PacketObject packet)
    {
        var name = EndsWithName ? Encoding.UTF8.GetBytes(packet.EnemyName) : [];
        var bytes = new byte[_size + name.Length];
        int at = 0;
        foreach (var field in fields)
        {
            field.Write(packet, bytes, at);
            at += field.Size;
        }

        name.CopyTo(bytes, at);
        return bytes;
    }

    public PacketObject Read(ReadOnlySpan<byte> payload)
    {
        if (EndsWithName ? payload.Length <= _size : payload.Length != _size)
            throw new BadPacketFormatException();

        var packet = new PacketObject();
        var bytes = payload.ToArray();
        int at = 0;
        foreach (var field in fields)
        {
            field.Read(packet, bytes, at);
            at += field.Size;
        }

        if (EndsWithName && packet.EnemyNameLength > 0 && packet.EnemyNameLength <= bytes.Length - NameOffset)
            packet.EnemyName = Encoding.UTF8.GetString(bytes, NameOffset, packet.EnemyNameLength);
        return packet;
    }

    private static PacketField Unit(int index)
    {
        var field = PacketField.Int(p => (int)p.PlayerUnits[index], (p, value) => p.PlayerUnits[index] = (CardTypeE)value);
        return field with { IsSet = p => p.PlayerUnits.Length == 8 && p.PlayerUnits[index] != CardTypeE.Error };
    }

    private static PacketField SpellAt(int index)
    {
        var field = PacketField.Int(p => (int)p.PlayerSpells[index], (p, value) => p.PlayerSpells[index] = (SpellTypeE)value);
        return field with { IsSet = p => p.PlayerSpells.Length == 2 && p.PlayerSpells[index] != SpellTypeE.Error };
    }
}
