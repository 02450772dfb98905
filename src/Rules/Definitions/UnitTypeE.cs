/*
 * Lists the classes that Unit_Conf.type parses by name; unparsable text becomes None.
 */
namespace Velmor.Rules.Definitions;

public enum UnitTypeE
{
    None, Shooter, Bruiser, Tank, Static, Flying, Caster,
}
