/*
 * Looks up short texts by id and language in a table compiled into the program. The table maps an
 * id to an array of translations, and a language's position in LANGUAGES picks the text from that
 * array. Nothing is read from disk and no state changes after the table is built, so a lookup
 * depends on its two arguments alone.
 */
#include "standins/phone/SystemStrings.h"

#include <algorithm>
#include <array>
#include <map>

namespace StandIns {
namespace {

// The order here is the column order of the table: "de" stands at index 3, so the fourth text of
// each entry must be the German one. English has to stay first, because index 0 is also the
// fallback. The size sets the length of Translations too. Raising it without adding a text to each
// entry still compiles, and leaves the new language with empty texts.
constexpr std::array<std::string_view, 6> LANGUAGES = {"en", "fr", "it", "de", "es", "pt"};
using Translations = std::array<std::string_view, LANGUAGES.size()>;

/// These are not among the assets, since some of them have to say that the assets cannot be read.
const std::map<std::string_view, Translations>& Texts()
{
    static const std::map<std::string_view, Translations> texts = {
        {"content_damaged_title",
         {"Files Missing", "Fichiers manquants", "File mancanti", "Dateien fehlen", "Faltan archivos",
          "Faltam arquivos"}},
        {"content_damaged_text",
         {"Some game files cannot be read. Please install the game again. Your progress is safe.",
          "Certains fichiers sont illisibles. Réinstalle le jeu. Ta progression est en sécurité.",
          "Alcuni file sono illeggibili. Reinstalla il gioco. I tuoi progressi sono al sicuro.",
          "Einige Dateien sind nicht lesbar. Installiere das Spiel neu. Dein Fortschritt ist sicher.",
          "No se pueden leer algunos archivos. Reinstala el juego. Tu progreso está a salvo.",
          "Não foi possível ler alguns arquivos. Reinstale o jogo. Seu progresso está salvo."}},
        {"content_damaged_btn_text", {"Quit", "Quitter", "Esci", "Beenden", "Salir", "Sair"}},
        {"obb_scene_game_start_title",
         {"Getting Ready", "Préparation", "Preparazione", "Gleich geht's los", "Preparando", "Preparando"}},
        {"obb_scene_game_start_text",
         {"The Vales are being unpacked. This only happens once.",
          "Les Vallées s'installent. Cela n'arrive qu'une fois.",
          "Stiamo installando le Valli. Succede solo una volta.",
          "Die Täler werden ausgepackt. Das passiert nur einmal.",
          "Estamos instalando los Valles. Solo ocurre una vez.",
          "Estamos instalando os Vales. Isso só acontece uma vez."}},
        {"obb_scene_no_ext_storage_title",
         {"No Storage", "Pas de stockage", "Memoria assente", "Kein Speicher", "Sin memoria", "Sem memória"}},
        {"obb_scene_no_ext_storage_text",
         {"The game needs storage that it can write to. Check it and start again.",
          "Le jeu a besoin d'un espace de stockage. Vérifie-le et relance le jeu.",
          "Al gioco serve spazio di archiviazione. Controllalo e riavvia il gioco.",
          "Das Spiel braucht beschreibbaren Speicher. Prüfe ihn und starte neu.",
          "El juego necesita espacio de almacenamiento. Revísalo y reinicia el juego.",
          "O jogo precisa de espaço de armazenamento. Verifique e reinicie o jogo."}},
        {"obb_scene_downloading_failed_title",
         {"Download Failed", "Échec du chargement", "Errore di download", "Downloadfehler", "Error de descarga",
          "Falha no download"}},
        {"obb_scene_downloading_failed_body",
         {"The game's files could not be fetched. Please check your connection.",
          "Impossible de télécharger les fichiers du jeu. Vérifie ta connexion.",
          "Impossibile scaricare i file del gioco. Controlla la connessione.",
          "Die Spieldateien ließen sich nicht laden. Prüfe deine Verbindung.",
          "No se han podido descargar los archivos del juego. Revisa tu conexión.",
          "Não foi possível baixar os arquivos do jogo. Verifique sua conexão."}},
        {"obb_scene_try_again_btn_text",
         {"Try Again", "Réessayer", "Riprova", "Noch mal", "Reintentar", "Tentar de novo"}},
        {"payment_buy_btn_text", {"Buy", "Acheter", "Acquista", "Kaufen", "Comprar", "Comprar"}},
        {"payment_cancel_btn_text", {"Cancel", "Annuler", "Annulla", "Abbrechen", "Cancelar", "Cancelar"}},
        {"payment_demo_text",
         {"Demo card: no real money is charged", "Carte de démo\u00a0: rien n'est vraiment débité",
          "Carta di prova: nessun addebito reale", "Demokarte: Es wird kein echtes Geld abgebucht",
          "Tarjeta de prueba: no se cobra dinero real", "Cartão de teste: nada é cobrado de verdade"}},
        {"invite_friends_title",
         {"Invite Friends", "Inviter des amis", "Invita amici", "Freunde einladen", "Invitar a amigos",
          "Convidar amigos"}},
        {"logged_in_title",
         {"Connected", "Connexion réussie", "Connessione riuscita", "Verbunden", "Conexión establecida",
          "Conexão estabelecida"}},
        {"upgrade_required_text",
         {"A newer version of Tessarine Vales is needed. Please update the game.",
          "Il faut une version plus récente de Tessarine Vales. Mets le jeu à jour.",
          "Serve una versione più recente di Tessarine Vales. Aggiorna il gioco.",
          "Du brauchst eine neuere Version von Tessarine Vales. Aktualisiere das Spiel.",
          "Necesitas una versión más reciente de Tessarine Vales. Actualiza el juego.",
          "Você precisa de uma versão mais nova de Tessarine Vales. Atualize o jogo."}},
        {"no_settings_app_text",
         {"Please change this in your system's settings.", "Modifie cela dans les réglages du système.",
          "Puoi cambiarlo nelle impostazioni di sistema.", "Ändere das bitte in den Systemeinstellungen.",
          "Cámbialo en los ajustes del sistema.", "Altere isso nas configurações do sistema."}},
    };
    return texts;
}

} // namespace

// Expects the bare language, as PhoneLocale::Language() gives it. A full code such as "de-DE"
// equals none of the entries and would give English. For "payment_buy_btn_text" and "de" the
// result is "Kaufen". The caller gets a string of its own, not a view into the table.
std::string SystemString(std::string_view id, std::string_view language)
{
    const auto found = Texts().find(id);
    // Has to come before the entry is used, since end() refers to no entry. An unknown id is not
    // logged, so a misspelt one shows up only as a blank text.
    if (found == Texts().end()) {
        return "";
    }
    const auto known = std::ranges::find(LANGUAGES, language);
    // The distance from the start of LANGUAGES is the column: 5 for "pt", and 0 for "ja", which is
    // not in the list.
    return std::string(found->second[known == LANGUAGES.end() ? 0 : known - LANGUAGES.begin()]);
}

} // namespace StandIns
